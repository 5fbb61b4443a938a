#include <cmath>
#include <stdexcept>

#include "Recipes.h"

namespace sounds {

namespace {

/// A piece goes round without an end, so the last bar leads to the first.
Track Play(double secondsForBeat, double beats, double room, const std::vector<Line>& lines) {
    for (const Line& line : lines) {
        if (std::abs(CountBeats(line.Notes) - beats) > 0.01)
            throw std::logic_error("a line doesn't fill its piece");
    }
    Track track(secondsForBeat * beats, 2, true);
    Perform(track, secondsForBeat, lines);
    track.AddRoom(room, 1.6);
    return track;
}

/// The quay on a good evening: a slow waltz in D for concertina and harp.
Track Harbour() {
    const std::string chords =
        "D3+A3+D4+F#4 F#3+A3+D4+F#4 G3+B3+D4+G4 D3+A3+D4+F#4 B2+F#3+B3+D4 E3+B3+E4+G4 A2+G3+C#4+E4 "
        "A2+A3+C#4+E4 "
        "D3+A3+D4+F#4 F#3+A3+D4+F#4 G3+B3+D4+G4 F#3+A3+C#4+F#4 B2+F#3+B3+D4 E3+B3+E4+G4 A2+G3+C#4+E4 "
        "D3+A3+D4+F#4 "
        "G3+B3+D4+G4 F#3+A3+D4+F#4 E3+B3+E4+G4 B2+F#3+B3+D4 G3+B3+D4+G4 F#3+A3+D4+F#4 E3+B3+D4+G4 "
        "A2+G3+C#4+E4";
    return Play(
        0.72, 72, 0.8,
        {{Harp, 0.19, -0.3, Broken(chords, "1 3 4")},
         {Harp, 0.12, -0.3, Broken(chords, ". 2 3")},
         {Strings, 0.07, 0.2, Whole(chords, 3)},
         {Concertina, 0.34, 0.25,
          "A4/2 D5 F#5/2 E5 D5/2 B4 A4/3 D5/2 F#5 G5/2 F#5 E5/2 C#5 E5/3 "
          "A4/2 D5 F#5/2 E5 B5/2 A5 A5/2 F#5 D5/2 F#5 G5 F#5 E5 E5/2 C#5 D5/3 "
          "./24"},
         {Celesta, 0.36, 0.4, "./48 D5 G5 B5 A5/2 F#5 G5/2 E5 F#5/3 B4 D5 G5 F#5/2 D5 E5/2 G5 E5 C#5 A4"}});
}

/// Open water: the same harp further out, in B minor, with a long tune that leaves room for the sea.
Track Voyage() {
    const std::string chords =
        "B2+F#3+B3+C#4+F#4 G2+D3+B3+D4+F#4 D3+A3+D4+E4+F#4 A2+E3+A3+C#4+E4 "
        "B2+F#3+B3+C#4+F#4 G2+D3+B3+D4+F#4 E3+B3+D4+F#4+G4 F#2+E3+A3+C#4+F#4 "
        "G2+D3+B3+D4+F#4 A2+E3+A3+C#4+E4 B2+F#3+B3+D4+F#4 D3+A3+D4+E4+F#4 "
        "E3+B3+D4+F#4+G4 G2+D3+B3+D4+F#4 A2+E3+B3+D4+E4 A2+E3+A3+C#4+E4";
    return Play(0.95, 64, 0.9,
                {{Harp, 0.125, -0.35, Broken(chords, "1 2 3 4 5 4 3 2", 0.5)},
                 {Strings, 0.115, 0.15, Whole(chords, 4)},
                 {Whistle, 0.36, 0.3,
                  "F#5/3 E5 D5/4 ./2 A4 D5 E5/4 F#5/3 A5 B5/4 ./8 "
                  "D5/3 F#5 E5/3 C#5 D5/4 ./4 G5/3 F#5 D5/4 E5/4 ./4"},
                 {Celesta, 0.22, -0.1, "./26 F#5 ./2 C#6 ./14 A5 ./2 D5 ./13 E5 A4 ."}});
}

/// Far Quay keeps its lamps low: a musical box in F sharp minor.
Track FarQuay() {
    const std::string chords =
        "F#3+C#4+G#4+A4 D3+A3+F#4+C#5 A2+E3+C#4+G#4 C#3+G#3+B3+E4 "
        "F#3+C#4+G#4+A4 B2+F#3+D4+A4 D3+A3+F#4+C#5 C#3+G#3+B3+F#4";
    return Play(
        0.8, 48, 1,
        {{Celesta, 0.17, -0.3, Broken(chords, "1 3 4 2 4 3")},
         {Strings, 0.1, 0.2, Whole(chords, 6)},
         {Celesta, 0.42, 0.35, "C#6/3 ./3 A5 G#5 F#5/4 E5/3 G#5/3 ./6 C#6/3 E6/3 D6 C#6 A5/4 F#5/6 ./6"}});
}

/// Something is not as it should be.
Track Unease() {
    const std::string chords =
        "B2+F#3+C4+F#4 B2+G3+C4+E4 B2+F#3+A#3+E4 A#2+F#3+C#4+E4 "
        "B2+F#3+C4+F#4 G2+D3+A#3+D4";
    return Play(1, 36, 1.1,
                {{Strings, 0.2, 0, Whole(chords, 6)},
                 {Harp, 0.22, -0.35, Broken(chords, "1 . . 2 . .")},
                 {Harp, 0.34, 0.35, "./4 F#5 G5 ./9 C5 ./8 E5 F5 ./6 B4 A#4 ./2"}});
}

/// Dread has a pulse, and bells under water.
Track Dread() {
    const std::string chords =
        "B1+B2+F#3+C4 B1+B2+G3+C#4 B1+B2+F3+C4 A#1+A#2+F#3+C#4 "
        "B1+B2+F#3+C4 G1+G2+D3+A#3 C2+C3+G3+B3 A#1+A#2+E3+C#4";
    return Play(0.75, 48, 1.1,
                {{Strings, 0.2, 0, Whole(chords, 6)},
                 {Drum, 0.7, 0, Broken(chords, "1 1 . . . .")},
                 {Cello, 0.34, -0.2, Broken(chords, "2 . 3 2 . .")},
                 {Bell, 0.35, 0.35, "./4 F#4/8 C4/10 A#3/8 G4/8 C#4/10"}});
}

/// What the fiddler plays when nobody is left to ask him to stop.
Track Panic() {
    const std::string chords =
        "B2+F#3+C4+F#4 B2+G3+C#4+G4 B2+F#3+C4+F#4 A#2+F#3+C#4+E4 "
        "B2+F#3+C4+F#4 G2+D3+A#3+D4 C3+G3+B3+E4 A#2+E3+C#4+F#4";
    return Play(
        0.36, 64, 0.8,
        {{Cello, 0.41, -0.3, Broken(chords, "1 3 2 3 1 4 3 2")},
         {Cello, 0.3, 0.3, Broken(chords, "3 . 4 . 3 . 4 .")},
         {Drum, 0.42, 0, Broken(chords, "1 . . 1 . . 1 .")},
         {Strings, 0.09, 0.1, Whole(chords, 8)},
         {Concertina, 0.2, 0.35, "F#5/6 G5/2 F#5/8 C5/6 E5/2 C#5/8 F#5/6 G5/2 A#5/8 B5/6 G5/2 F#5/8"}});
}

}  // namespace

std::vector<Recipe> MusicRecipes() {
    return {{"Harbour", -26, Harbour}, {"Voyage", -27, Voyage}, {"FarQuay", -27, FarQuay},
            {"Unease", -27, Unease},   {"Dread", -26, Dread},   {"Panic", -25, Panic}};
}

}  // namespace sounds
