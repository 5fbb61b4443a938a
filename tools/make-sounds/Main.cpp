// Makes the interface sounds and the music of the sample world: `make-sounds assets/sounds`.

#include <cmath>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <map>
#include <numbers>
#include <sstream>

#include "Synth.h"

namespace sounds {
namespace {

const std::vector<Partial> bell = {{1, 1, 2.4}, {2.01, 0.35, 4}, {3.02, 0.12, 7}, {5.4, 0.05, 14}};
const std::vector<Partial> softBell = {{1, 1, 1.6}, {2, 0.18, 3}, {3.01, 0.05, 5}};
const std::vector<Partial> wood = {{1, 1, 45}, {2.7, 0.5, 80}, {5.2, 0.2, 140}};
const std::vector<Partial> metal = {{1, 1, 9}, {2.76, 0.6, 14}, {5.4, 0.35, 20}};
const std::vector<Partial> thud = {{1, 1, 16}, {1.5, 0.4, 30}, {2.3, 0.2, 50}};

struct Note {
    double Start;
    const char* Pitch;
    double Volume;
};

void Strike(Track& track, const std::vector<Note>& notes, const std::vector<Partial>& instrument, double ring,
            double pan = 0) {
    for (const Note& note : notes) {
        const auto voice = Struck(Frequency(note.Pitch), instrument);
        track.Add(note.Start, ring, pan, [&](double time) { return note.Volume * voice(time); });
    }
}

std::vector<std::string> Words(const std::string& text) {
    std::istringstream stream(text);
    std::vector<std::string> words;
    for (std::string word; stream >> word;) words.push_back(word);
    return words;
}

/// Slow chords that run into one another, a bass below, and a few bells above; '.' is a rest.
Track MakeMusic(double chordSeconds, const std::vector<std::string>& chords, const std::string& melody,
                double brightness) {
    const double length = chordSeconds * static_cast<double>(chords.size());
    Track track(length, true);
    for (size_t i = 0; i < chords.size(); ++i) {
        const double start = chordSeconds * static_cast<double>(i);
        const double held = chordSeconds * 1.5;
        const std::vector<std::string> notes = Words(chords[i]);
        for (size_t n = 0; n < notes.size(); ++n) {
            const double frequency = Frequency(notes[n]);
            const double volume = n == 0 ? 0.3 : 0.22 * brightness;
            const double pan = n == 0 ? 0 : (n % 2 == 0 ? 0.5 : -0.5);
            const auto voice = Held(frequency, held, chordSeconds * 0.45, chordSeconds * 0.6);
            track.Add(start, held, pan, [&](double time) { return volume * voice(time); });
        }
    }
    const std::vector<std::string> steps = Words(melody);
    for (size_t i = 0; i < steps.size(); ++i) {
        if (steps[i] == ".") continue;
        const double start = length * static_cast<double>(i) / static_cast<double>(steps.size());
        Strike(track, {{start, steps[i].c_str(), 0.3}}, softBell, 4, i % 2 == 0 ? 0.35 : -0.35);
    }
    track.AddRoom(0.9, 1.6);
    track.Normalize(0.6);
    return track;
}

/// A short sound: what is struck or blown, and how much room is around it.
Track MakeEffect(double seconds, double room, const std::function<void(Track&)>& play) {
    Track track(seconds);
    play(track);
    if (room > 0) track.AddRoom(room, 1);
    track.FadeOut(seconds / 4);
    track.Normalize(0.5);
    return track;
}

void AddBreath(Track& track, double from, double to, double seconds, double volume) {
    const auto voice = Breath(from, to, seconds);
    track.Add(0, seconds, 0, [&](double time) { return volume * voice(time); });
}

/// Gusts that run into one another, each from one pitch to another.
Track MakeWind(const std::vector<std::pair<double, double>>& gusts) {
    constexpr double apart = 3;
    Track track(apart * static_cast<double>(gusts.size()), true);
    for (size_t i = 0; i < gusts.size(); ++i) {
        const auto voice = Breath(gusts[i].first, gusts[i].second, apart * 2);
        track.Add(apart * static_cast<double>(i), apart * 2, i % 2 == 0 ? 0.4 : -0.4, voice);
    }
    track.Normalize(0.4);
    return track;
}

/// Strokes of a steam engine: a thud for the piston, and the steam that it lets go.
Track MakeEngine(double strokesPerSecond, int strokes, double pitch) {
    const double apart = 1 / strokesPerSecond;
    Track track(apart * strokes, true);
    for (int i = 0; i < strokes; ++i) {
        const double strength = i % 2 == 0 ? 1 : 0.7;
        const auto piston = Struck(pitch, thud);
        const auto steam = Breath(pitch * 14, pitch * 6, apart * 0.8);
        track.Add(apart * i, 0.4, 0, [&](double time) { return strength * piston(time); });
        track.Add(apart * i, apart * 0.8, i % 2 == 0 ? 0.3 : -0.3,
                  [&](double time) { return 0.25 * strength * steam(time); });
    }
    track.Normalize(0.45);
    return track;
}

/// Pressure that rises or falls: a whistle that glides, and the steam behind it.
Track MakePressure(double from, double to, double seconds) {
    Track track(seconds);
    AddBreath(track, from * 4, to * 4, seconds, 0.5);
    track.Add(0, seconds, 0, [&](double time) {
        // The phase of a tone whose pitch moves evenly.
        const double phase = from * time + (to - from) * time * time / (2 * seconds);
        return 0.35 * std::sin(2 * std::numbers::pi * phase);
    });
    track.FadeOut(0.05);
    track.Normalize(0.5);
    return track;
}

/// Two pipes a little apart.
Track MakeHorn(double seconds, double attack, double release) {
    return MakeEffect(seconds, 0.6, [&](Track& track) {
        for (const char* pitch : {"D3", "F#3", "D4"}) {
            const auto pipe = Held(Frequency(pitch), seconds, attack, release);
            const auto second = Held(Frequency(pitch) * 1.006, seconds, attack, release);
            track.Add(0, seconds, 0, [&](double time) { return 0.5 * pipe(time) + 0.4 * second(time); });
        }
        AddBreath(track, 500, 400, seconds, 0.1);
    });
}

void AddVesselSounds(std::map<std::string, Track>& all) {
    const auto add = [&](const char* name, Track track) {
        all.emplace("world/vessel/" + std::string(name) + ".ogg", std::move(track));
    };
    add("Engine", MakeEngine(3, 6, 58));
    add("Rudder", MakeWind({{260, 420}, {380, 240}}));
    add("Horn", MakeHorn(3, 0.08, 0.4));
    add("HornEnd", MakeHorn(0.7, 0.02, 0.6));
    add("Thruster", MakeEffect(0.8, 0.1, [](Track& t) {
            AddBreath(t, 2600, 500, 0.6, 1);
            Strike(t, {{0, "D2", 0.8}}, thud, 0.3);
        }));
    add("ThrusterStuck", MakeEffect(0.5, 0.1, [](Track& t) {
            Strike(t, {{0, "G3", 0.8}, {0.09, "D#3", 1}}, metal, 0.35);
            AddBreath(t, 900, 500, 0.2, 0.2);
        }));
    add("Burst", MakeEffect(1.6, 0.4, [](Track& t) {
            Strike(t, {{0, "A1", 1}, {0.02, "D#3", 0.5}}, metal, 0.7);
            AddBreath(t, 3600, 900, 1.4, 1);
        }));
    add("Cooling", MakeEffect(2, 0.3, [](Track& t) {
            AddBreath(t, 2400, 300, 1.8, 0.8);
            Strike(t, {{0.5, "E5", 0.3}, {0.9, "C5", 0.25}, {1.5, "G4", 0.2}}, wood, 0.2);
        }));
    add("ChargeUp", MakePressure(110, 620, 2));
    add("ChargeDown", MakePressure(620, 110, 2));
    add("Overdrive", MakeEngine(9, 9, 82));
    add("OverdriveBegins", MakeEffect(2, 0.5, [](Track& t) {
            Strike(t, {{0, "D2", 1}, {0.05, "A2", 0.8}}, thud, 0.6);
            AddBreath(t, 400, 3800, 1.6, 1);
        }));
    add("OverdriveEnds", MakeEffect(2.4, 0.4, [](Track& t) {
            AddBreath(t, 3600, 200, 2.2, 1);
            Strike(t, {{0.2, "D2", 0.7}}, thud, 0.5);
        }));
    add("WindDown", MakePressure(480, 160, 2));
}

std::map<std::string, Track> MakeAll() {
    std::map<std::string, Track> all;
    const auto add = [&](const char* file, Track track) { all.emplace(file, std::move(track)); };

    add("Silence.flac", Track(0.1));
    add("ui/Click.flac", MakeEffect(0.12, 0, [](Track& t) { Strike(t, {{0, "A5", 1}}, wood, 0.1); }));
    add("ui/Select.flac", MakeEffect(0.1, 0, [](Track& t) { Strike(t, {{0, "E6", 1}}, wood, 0.08); }));
    add("ui/Confirm.ogg", MakeEffect(0.9, 0.3, [](Track& t) {
            Strike(t, {{0, "E5", 0.8}, {0.09, "B5", 1}}, bell, 0.8);
        }));
    add("ui/Back.ogg", MakeEffect(0.7, 0.3, [](Track& t) {
            Strike(t, {{0, "B4", 0.9}, {0.09, "E4", 1}}, bell, 0.6);
        }));
    add("ui/Open.ogg", MakeEffect(0.6, 0.2, [](Track& t) {
            AddBreath(t, 300, 1800, 0.4, 0.5);
            Strike(t, {{0.12, "A4", 0.25}}, softBell, 0.45);
        }));
    add("ui/Close.ogg", MakeEffect(0.5, 0.2, [](Track& t) { AddBreath(t, 1600, 250, 0.35, 0.5); }));
    add("ui/Refuse.ogg", MakeEffect(0.5, 0.1, [](Track& t) {
            Strike(t, {{0, "A2", 1}, {0, "A#2", 0.5}, {0.13, "A2", 0.8}}, thud, 0.3);
        }));
    add("ui/Notice.ogg", MakeEffect(1.6, 0.5, [](Track& t) {
            Strike(t, {{0, "A5", 1}, {0.18, "D6", 0.35}}, softBell, 1.4);
        }));
    add("ui/Trade.ogg", MakeEffect(0.7, 0.2, [](Track& t) {
            Strike(t, {{0, "C7", 0.7}, {0.07, "E7", 1}, {0.16, "D7", 0.5}}, metal, 0.5);
        }));
    add("ui/Equip.ogg", MakeEffect(0.5, 0.2, [](Track& t) {
            Strike(t, {{0, "D6", 0.6}, {0.08, "A5", 0.6}}, wood, 0.1);
            Strike(t, {{0.09, "D3", 1}}, thud, 0.35);
        }));
    add("ui/Discovery.ogg", MakeEffect(3, 0.7, [](Track& t) {
            Strike(t, {{0, "D5", 0.7}, {0.16, "F#5", 0.7}, {0.32, "A5", 0.8}, {0.52, "E6", 1}}, softBell,
                   2.4);
        }));

    add("music/Harbour.ogg",
        MakeMusic(4,
                  {"D2 D3 A3 E4 F#4", "B1 F#3 A3 B3 D4", "G2 D3 F#3 B3 D4", "A1 A2 E3 B3 C#4",
                   "F#2 D3 A3 C#4 E4", "E2 E3 B3 D4 F#4", "G2 D3 A3 B3 D4", "A1 E3 G3 B3 D4"},
                  "A5 . F#5 . . E5 D5 . B4 . . D5 E5 . . . F#5 . A5 . . B5 A5 . D5 . . . E5 . . .", 1));
    add("music/Voyage.ogg",
        MakeMusic(5,
                  {"A1 A2 E3 B3 C4", "F2 C3 G3 A3 C4", "D2 D3 A3 E4 F4", "E2 B2 G3 B3 D4", "A1 E3 G3 B3 C4",
                   "G2 C3 E3 B3 D4", "F2 C3 E3 A3 C4", "E2 B2 E3 A3 B3"},
                  "E5 . . . C5 . . B4 . . A4 . . . . . . G4 . B4 . . E5 . . . . . A4 . B4 .", 0.9));
    add("music/FarQuay.ogg", MakeMusic(5,
                                       {"F#2 F#3 A3 C#4 G#4", "D2 A2 F#3 C#4 E4", "B1 F#3 A3 D4 E4",
                                        "C#2 G#2 E3 B3 F#4", "F#2 C#3 A3 E4 G#4", "D2 F#3 A3 C#4 G#4"},
                                       "C#6 . . G#5 . . A5 . F#5 . . . . . E5 . G#5 . . . C#5 . . .", 1));
    add("music/Unease.ogg",
        MakeMusic(5, {"A1 E2 B2 C4 E4", "A1 F2 B2 C4 F4", "A1 E2 A#2 C4 E4", "G#1 E2 B2 D4 F4"},
                  "E5 . . . . F5 . . . . . . B4 . . . C5 . . . . . . . A#4 . . . . . . .", 0.7));
    add("music/Dread.ogg", MakeMusic(3,
                                     {"D1 D2 A#2 C#4 E4", "D1 D#2 A2 C4 F#4", "D1 D2 G#2 B3 F4",
                                      "C#1 C#2 A2 C4 D#4", "D1 D2 A#2 C#4 E4", "F1 F2 B2 D#4 E4"},
                                     "A#4 . . A4 . . . . G#4 . . . . . . . A#4 . . B4 . . C5 .", 0.9));
    add("music/Panic.ogg",
        MakeMusic(1.5,
                  {"E1 E2 A#2 B3 F4", "E1 F2 B2 C4 F#4", "E1 E2 A#2 B3 F4", "D#1 D#2 A2 C4 E4",
                   "E1 E2 A#2 B3 F4", "E1 F2 B2 C4 F#4", "G1 G#2 D3 D#4 A4", "F#1 G2 C#3 D4 G#4"},
                  "E4 F4 E4 A#4 E4 F4 E4 B4 E4 F4 E4 A#4 D#4 E4 A4 E4 E4 F4 E4 A#4 E4 F4 E4 B4 G#4 A4 D5 A4 "
                  "F#4 G4 C#5 G4",
                  1.1));

    add("world/Wind.ogg", MakeWind({{300, 700}, {650, 350}, {400, 900}, {800, 300}}));
    add("world/Whispers.ogg", MakeWind({{1500, 2600}, {2400, 1200}, {1800, 3000}, {2800, 1500}}));
    add("world/LevelChange.ogg", MakeEffect(3, 0.8, [](Track& t) {
            Strike(t, {{0, "D3", 1}, {0, "G#3", 0.7}, {0.4, "D2", 1}}, bell, 2.4);
        }));
    AddVesselSounds(all);
    return all;
}

}  // namespace
}  // namespace sounds

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "usage: make-sounds FOLDER\n");
        return 1;
    }
    try {
        for (const auto& [file, track] : sounds::MakeAll()) {
            const std::filesystem::path path = std::filesystem::path(arguments[1]) / file;
            std::filesystem::create_directories(path.parent_path());
            track.Write(path);
        }
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
