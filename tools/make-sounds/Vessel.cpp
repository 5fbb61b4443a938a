#include <cmath>

#include "Recipes.h"

namespace sounds {

namespace {

/// Strokes of a steam engine: the piston's knock, the steam that it lets go, and the hull that hums along.
/// Its overtones reach small loudspeakers, on which nothing is left of the knock itself.
Track Engine(double strokesPerSecond, int strokes, double pitch, double steam) {
    const double apart = 1 / strokesPerSecond;
    Track track(apart * strokes, 1, true);
    // A whole number of waves, for there is no seam in a hum.
    const double hum = std::round(pitch * 1.5 * track.Seconds()) / track.Seconds();
    track.AddThroughout(0, [&, tone = Glide(hum, hum, 1, {0.6, 1, 0.9, 0.7, 0.45, 0.3, 0.15})](double time) {
        return 0.16 * tone(time) * (0.7 + 0.3 * Drift(time, track.Seconds(), 2));
    });
    for (int i = 0; i < strokes; ++i) {
        const double strength = i % 4 == 0 ? 1 : i % 2 == 0 ? 0.85 : 0.65;
        Add(track, apart * i, apart * 1.2, strength, Thump(pitch * 4.4, pitch * 2.3, 2.2 * strokesPerSecond));
        Add(track, apart * i + 0.02, apart * 1.1, steam * strength, Breath(880, 420, apart * 1.1, 0.12, 1));
        Add(track, apart * (i + 0.5), 0.06, 0.08 * strength, Struck(620, {{1, 1, 50}, {1.7, 0.4, 70}}));
    }
    return track;
}

/// Water that the bow throws aside.
Track Wash() {
    Track track(8, 2, true);
    for (const int side : {-1, 1}) {
        track.AddThroughout(side * 0.8, [=, air = Air(Noise(40 + side, 8))](double time) mutable {
            return air.Next(time, 380 + 420 * Drift(time, 8, 3 + side), 1.3) *
                   (0.65 + 0.35 * Drift(time, 2, 6 + side));
        });
    }
    return track;
}

/// Water along a rudder that is laid over.
Track Rudder() {
    Track track(6, 1, true);
    track.AddThroughout(0, [air = Air(Noise(51, 6))](double time) mutable {
        return air.Next(time, 320 + 260 * Drift(time, 6, 4), 0.8) * (0.6 + 0.4 * Drift(time, 3, 7));
    });
    return track;
}

/// Pressure that rises or falls: a tone that glides, and the steam behind it.
Track Pressure(double from, double to, double seconds) {
    Track track(seconds);
    Add(track, 0, seconds, 0.35, Glide(from, to, seconds, {1, 0.35, 0.15, 0.05}));
    Add(track, 0, seconds, 1, [&, air = Air(Noise(9))](double time) mutable {
        return air.Next(time, (from + (to - from) * time / seconds) * 3, 0.6);
    });
    track.FadeOut(0.12);
    return track;
}

/// Three pipes in one chord, each with another a little beside it.
Track Horn(double seconds, double attack, double release) {
    Track track(seconds);
    for (const char* pitch : {"D3", "A3", "D4", "F#4"}) {
        Add(track, 0, seconds, 0.3,
            Held(Frequency(pitch), seconds, attack, release, {1, 0.7, 0.5, 0.3, 0.18, 0.1, 0.05}));
    }
    Add(track, 0, seconds, 0.12, Breath(700, 600, seconds, 0.1));
    track.AddRoom(0.5, 1.8);
    track.FadeOut(release);
    return track;
}

}  // namespace

std::vector<Recipe> VesselRecipes() {
    return {
        {"Engine", -25, [] { return Engine(2.5, 8, 62, 0.75); }},
        {"Overdrive", -23, [] { return Engine(6, 12, 84, 1); }},
        {"Wash", -27, Wash},
        {"Rudder", -34, Rudder},
        {"Horn", -21, [] { return Horn(3, 0.12, 0.5); }},
        {"HornEnd", -22, [] { return Horn(0.9, 0.04, 0.7); }},
        {"ChargeUp", -27, [] { return Pressure(110, 440, 2); }},
        {"ChargeDown", -27, [] { return Pressure(440, 110, 2); }},
        {"WindDown", -27, [] { return Pressure(330, 147, 2); }},
        {"Thruster", -25,
         [] {
             return Event(0.9, 0.15, [](Track& t) {
                 Add(t, 0, 0.75, 1, Breath(1500, 480, 0.75, 0.06, 0.9));
                 Add(t, 0, 0.3, 0.6, Thump(170, 90, 12));
             });
         }},
        {"ThrusterStuck", -27,
         [] {
             return Event(0.6, 0.15, [](Track& t) {
                 Perform(t, 0.1, {{Iron, 0.7, 0, "A4 F4"}, {Wood, 0.7, 0, "D4 A#3"}});
                 Add(t, 0, 0.3, 0.3, Breath(800, 500, 0.3, 0.1));
             });
         }},
        {"Burst", -20,
         [] {
             return Event(1.8, 0.35, [](Track& t) {
                 Add(t, 0, 0.7, 1, Thump(200, 70, 7));
                 Perform(t, 0.05, {{Iron, 0.5, 0, "A2 D#3"}});
                 Add(t, 0, 1.6, 1.3, Breath(2000, 620, 1.6, 0.02, 1));
             });
         }},
        {"Cooling", -27,
         [] {
             return Event(2.2, 0.25, [](Track& t) {
                 Add(t, 0, 2, 1, Breath(1500, 300, 2, 0.12, 0.9));
                 Perform(t, 0.1, {{Wood, 0.3, 0, "./5 D5 ./3 B4 ./5 A4"}});
             });
         }},
        {"OverdriveBegins", -21,
         [] {
             return Event(2.2, 0.4, [](Track& t) {
                 Add(t, 0, 1, 1.2, Thump(160, 62, 4));
                 Add(t, 0, 2, 1.2, Breath(320, 1900, 2, 0.3, 0.9));
                 Add(t, 0, 1.6, 0.2, [tone = Glide(147, 294, 1.6, {1, 0.5, 0.3, 0.2})](double time) {
                     return tone(time) * Swell(time, 1.6, 0.4, 0.9);
                 });
             });
         }},
        {"OverdriveEnds", -23,
         [] {
             return Event(2.6, 0.4, [](Track& t) {
                 Add(t, 0, 2.4, 1.2, Breath(1700, 220, 2.4, 0.05, 0.9));
                 Add(t, 0.1, 0.9, 0.8, Thump(130, 60, 5));
             });
         }},
        // A rope that takes the strain, and the fender against the quay.
        {"Mooring", -26,
         [] {
             return Event(1.8, 0.3, [](Track& t) {
                 Add(t, 0, 1, 0.14, [rope = Glide(128, 176, 1, {1, 0.8, 0.6, 0.5, 0.3, 0.2})](double time) {
                     return rope(time) * Swell(time, 1, 0.35, 0.5);
                 });
                 Add(t, 0.75, 0.6, 0.9, Thump(190, 96, 8));
                 Add(t, 0.75, 0.3, 0.5, Struck(330, {{1, 1, 20}, {1.6, 0.6, 28}}));
                 Add(t, 0.8, 0.9, 0.5, Breath(700, 380, 0.9, 0.1, 1));
             });
         }},
        {"Bell", -26, [] { return Event(3.4, 0.4, [](Track& t) {
                               Perform(t, 1, {{Bell, 1, 0, "D5"}});
                           }); }},
        // The hull gives way, groans, and is gone; the sea closes over it.
        {"Sinking", -17,
         [] {
             return Event(6, 0.6, [](Track& t) {
                 Add(t, 0, 1.6, 1.5, Thump(120, 44, 2.5));
                 Add(t, 0, 5.6, 1.2, Breath(900, 150, 5.6, 0.06, 1.2));
                 for (const double start : {0.5, 1.6, 2.5}) {
                     Add(t, start, 1.5, 0.22,
                         [&, groan = Glide(118 - start * 14, 74, 1.5, {1, 0.8, 0.7, 0.5, 0.35, 0.2})](
                             double time) { return groan(time) * Swell(time, 1.5, 0.4, 0.9); });
                 }
                 Perform(t, 0.9, {{Bell, 0.4, 0, ". D4 ./2 B3"}});
             });
         }},
    };
}

}  // namespace sounds
