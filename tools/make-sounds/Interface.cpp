#include "Recipes.h"

namespace sounds {

namespace {

/// A few notes in a small room, in D as the harbour's music is.
Track Notes(double seconds, double room, const std::vector<Line>& lines) {
    Track track(seconds);
    Perform(track, 0.09, lines);
    if (room > 0) track.AddRoom(room, 1);
    track.FadeOut(seconds * 0.4);
    return track;
}

Track Paper(double from, double to, double seconds) {
    Track track(seconds);
    track.Add(0, seconds * 0.8, 0, Breath(from, to, seconds * 0.8, 0.35, 1.2));
    track.AddRoom(0.15, 0.7);
    track.FadeOut(seconds / 4);
    return track;
}

}  // namespace

std::vector<Recipe> InterfaceRecipes() {
    return {
        {"Click", -33,
         [] {
             return Notes(0.12, 0, {{Wood, 1, 0, "A5"}});
         }},
        {"Select", -37,
         [] {
             return Notes(0.1, 0, {{Wood, 1, 0, "D6"}});
         }},
        {"Open", -32, [] { return Paper(420, 1300, 0.6); }},
        {"Close", -33, [] { return Paper(1200, 380, 0.5); }},
        {"Confirm", -27,
         [] {
             return Notes(1.2, 0.3, {{Celesta, 1, 0, "F#5 A5"}, {Harp, 0.5, 0, "D4"}});
         }},
        {"Back", -30,
         [] {
             return Notes(0.9, 0.3, {{Celesta, 1, 0, "A5 D5"}});
         }},
        // Two low notes that don't get on, high enough for small loudspeakers.
        {"Refuse", -27,
         [] {
             return Notes(0.8, 0.2, {{Harp, 1, 0, "F4 E4/3"}, {Wood, 0.8, 0, "A3 A3"}});
         }},
        {"Neutral", -30,
         [] {
             return Notes(1.1, 0.3, {{Harp, 1, 0, "A4 A4"}});
         }},
        {"Notice", -28,
         [] {
             return Notes(1.8, 0.5, {{Celesta, 1, 0, "A5/2 D6"}});
         }},
        {"Trade", -29,
         [] {
             return Notes(0.8, 0.2, {{Iron, 0.8, 0, "A5 D6 C#6"}, {Wood, 0.6, 0, "D5"}});
         }},
        {"Equip", -28,
         [] {
             return Notes(0.7, 0.2, {{Iron, 0.3, 0, ". D5"}, {Wood, 1, 0, "A4 D4"}});
         }},
        {"Discovery", -24,
         [] {
             return Notes(3.4, 0.7, {{Celesta, 1, 0, "D5/2 F#5/2 A5/2 E6"}, {Harp, 0.6, 0, "D4/6 A4"}});
         }},
    };
}

}  // namespace sounds
