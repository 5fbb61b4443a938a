#include <random>

#include "Recipes.h"

namespace sounds {

namespace {

/// A body of water or air, different on either side: two noises whose pitch and strength wander.
Track Flow(double seconds, double low, double high, double width, double depth, int seed) {
    Track track(seconds, 2, true);
    for (const int side : {-1, 1}) {
        const int own = seed + side;
        track.AddThroughout(side * 0.75, [=, air = Air(Noise(own, seconds))](double time) mutable {
            const double pitch = low * std::pow(high / low, Drift(time, seconds, own));
            return air.Next(time, pitch, width) * (1 - depth + depth * Drift(time, seconds, own + 5));
        });
    }
    return track;
}

/// Drops and bubbles, each a note that rises as it ends.
void AddBubbles(Track& track, int count, double volume, double from, double to, int seed) {
    std::minstd_rand dice(static_cast<unsigned>(seed));
    std::uniform_real_distribution<double> part(0, 1);
    for (int i = 0; i < count; ++i) {
        const double start = part(dice) * track.Seconds();
        const double pitch = from * std::pow(to / from, part(dice));
        const double length = 0.05 + 0.1 * part(dice);
        const double strength = volume * part(dice) * part(dice);
        track.Add(start, length, part(dice) * 1.6 - 0.8,
                  [=, tone = Glide(pitch, pitch * 1.5, length, {1, 0.1})](double time) {
                      return strength * tone(time) * Swell(time, length, 0.01, length * 0.85);
                  });
    }
}

/// Water against a hull, and the long breath of the sea behind it.
Track Water() {
    Track track = Flow(16, 240, 620, 1.3, 0.6, 3);
    std::minstd_rand dice(11);
    std::uniform_real_distribution<double> part(0, 1);
    for (double start = 0; start < 15.6; start += 0.9 + part(dice) * 1.5) {
        const double strength = 0.5 + part(dice);
        const double side = part(dice) * 1.4 - 0.7;
        track.Add(start, 0.9, side, [&, lap = Breath(420, 900, 0.9, 0.3, 1)](double time) {
            return 0.22 * strength * lap(time);
        });
    }
    AddBubbles(track, 90, 0.16, 380, 1100, 5);
    return track;
}

/// A quiet basin: small water, and a rope that works on its bollard.
Track Basin() {
    Track track = Flow(12, 300, 700, 1.2, 0.6, 8);
    AddBubbles(track, 120, 0.3, 420, 1300, 9);
    for (const double start : {2.6, 9.8, 11.1}) {
        track.Add(start, 0.7, 0.4, [rope = Glide(150, 190, 0.7, {1, 0.7, 0.5, 0.3, 0.2})](double time) {
            return 0.05 * rope(time) * Swell(time, 0.7, 0.25, 0.4);
        });
    }
    return track;
}

Track Wind() { return Flow(14, 260, 640, 0.45, 0.65, 14); }

/// Many voices that say nothing: breath through mouths that open and close.
Track Whispers() {
    Track track = Flow(12, 180, 330, 0.5, 0.5, 21);
    std::minstd_rand dice(4);
    std::uniform_real_distribution<double> part(0, 1);
    for (double start = 0; start < 11.8; start += 0.12 + part(dice) * 0.3) {
        const double first = 420 + 500 * part(dice), second = 900 + 900 * part(dice),
                     length = 0.15 + 0.3 * part(dice);
        track.Add(start, length, part(dice) * 1.8 - 0.9,
                  [=, low = Breath(first, first * 1.2, length, 0.4, 0.25),
                   high = Breath(second, second * 0.85, length, 0.4, 0.2)](double time) mutable {
                      return 0.35 * low(time) + 0.25 * high(time);
                  });
    }
    track.AddRoom(0.7, 1.8);
    return track;
}

/// The small engine of another boat.
Track Launch() {
    Track track(2.4, 1, true);
    for (int i = 0; i < 8; ++i) {
        Add(track, i * 0.3, 0.3, i % 2 == 0 ? 1 : 0.75, Thump(330, 170, 16));
        Add(track, i * 0.3 + 0.02, 0.26, 0.8, Breath(800, 420, 0.26, 0.15, 1));
    }
    track.AddThroughout(
        0, [hum = Glide(100, 100, 1, {1, 0.6, 0.5, 0.3})](double time) { return 0.05 * hum(time); });
    return track;
}

}  // namespace

std::vector<Recipe> WorldRecipes() {
    return {
        {"Water", -33, Water},
        {"Basin", -34, Basin},
        {"Wind", -34, Wind},
        {"Whispers", -33, Whispers},
        {"Launch", -27, Launch},
        {"Shot", -17,
         [] {
             return Event(
                 1.3, 0.35,
                 [](Track& t) {
                     Add(t, 0, 0.9, 1.6, Thump(190, 58, 5));
                     Add(t, 0, 0.12, 1.2, Breath(1900, 700, 0.12, 0.04, 1.4));
                     Add(t, 0.01, 1, 1.1, Breath(620, 130, 1, 0.02, 1.4));
                 },
                 1.8);
         }},
        {"Harpoon", -21,
         [] {
             return Event(
                 0.9, 0.2,
                 [](Track& t) {
                     Add(t, 0, 0.3, 1.2, Thump(330, 150, 14));
                     Add(t, 0.02, 0.6, 1.1, Breath(1500, 520, 0.6, 0.08, 0.7));
                     Add(t, 0, 0.4, 0.35, Struck(392, {{1, 1, 14}, {2.3, 0.4, 22}}));
                 },
                 1.3);
         }},
        {"Hit", -21,
         [] {
             return Event(
                 0.8, 0.25,
                 [](Track& t) {
                     Add(t, 0, 0.5, 1.1, Thump(260, 96, 9));
                     Add(t, 0, 0.4, 1, Struck(330, {{1, 1, 16}, {1.58, 0.7, 22}, {2.6, 0.35, 34}}));
                     Add(t, 0, 0.25, 0.7, Breath(1100, 400, 0.25, 0.03, 1.2));
                 },
                 1.3);
         }},
        {"Blast", -15,
         [] {
             return Event(
                 2.4, 0.45,
                 [](Track& t) {
                     Add(t, 0, 1.4, 1.8, Thump(150, 46, 3));
                     Add(t, 0, 2, 1.6, Breath(1300, 140, 2, 0.015, 1.5));
                     Add(t, 0.5, 1.6, 0.35, Breath(900, 600, 1.6, 0.3, 0.8));
                 },
                 1.8);
         }},
        // A boat that goes down: the blow, timber, and air that comes up.
        {"Sunk", -18,
         [] {
             return Event(
                 3, 0.4,
                 [](Track& t) {
                     Add(t, 0, 1.2, 1.5, Thump(140, 52, 4));
                     Add(t, 0, 1.6, 0.9, Breath(900, 180, 1.6, 0.03, 1.4));
                     for (const double crack : {0.25, 0.42, 0.8}) {
                         Add(t, crack, 0.3, 0.5, Struck(260 / (crack + 0.6), {{1, 1, 18}, {1.7, 0.6, 26}}));
                     }
                     AddBubbles(t, 70, 0.5, 160, 620, 3);
                 },
                 1.2);
         }},
        {"Splinters", -24,
         [] {
             return Event(0.7, 0.2, [](Track& t) {
                 for (const double crack : {0.0, 0.05, 0.14}) {
                     Add(t, crack, 0.3, 0.8 - crack * 3,
                         Struck(360 + crack * 1800, {{1, 1, 20}, {1.7, 0.6, 28}}));
                 }
                 Add(t, 0, 0.4, 0.6, Breath(1200, 500, 0.4, 0.03, 1));
             });
         }},
        // Something large, and not pleased.
        {"Cry", -22,
         [] {
             return Event(1.6, 0.5, [](Track& t) {
                 Add(t, 0, 1.3, 0.5,
                     [low = Glide(232, 148, 1.3, {1, 0.8, 0.6, 0.35, 0.2}),
                      high = Glide(351, 226, 1.3, {1, 0.5, 0.2})](double time) {
                         return (low(time) + 0.4 * high(time)) * Swell(time, 1.3, 0.12, 0.9);
                     });
                 Add(t, 0, 1.3, 0.5, Breath(900, 420, 1.3, 0.1, 0.7));
             });
         }},
        {"HeatAlarm", -33,
         [] {
             Track track(2, 1, true);
             Perform(track, 0.2, {{Bell, 1, 0, "A4 ./4 A4"}});
             return track;
         }},
        // The safety valve, in gusts, and the bell beside it.
        {"Overheated", -28,
         [] {
             Track track(2.4, 1, true);
             for (const double start : {0.0, 0.8, 1.6})
                 Add(track, start, 1.1, 1, Breath(1500, 1150, 1.1, 0.3, 0.7));
             Perform(track, 0.4, {{Bell, 0.5, 0, "A4 F4 A4 F4 A4 F4"}});
             return track;
         }},
        {"GateIn", -22,
         [] {
             return Event(4, 0.8, [](Track& t) {
                 Perform(t, 0.35, {{Strings, 0.4, 0, "D3+A3+D4/7"}, {Celesta, 0.25, 0, "D5 E5 A5 D6 E6 A6"}});
                 Add(t, 0, 4, 0.7, Breath(220, 1400, 4, 0.7, 0.7));
             });
         }},
        {"GateOut", -22,
         [] {
             return Event(3, 0.8, [](Track& t) {
                 Perform(t, 0.35, {{Strings, 0.4, 0, "D3+A3+E4/4"}, {Celesta, 0.25, 0, "A6 E6 D6 A5 E5"}});
                 Add(t, 0, 2.8, 0.8, Breath(1400, 200, 2.8, 0.1, 0.7));
             });
         }},
        {"LevelChange", -24,
         [] { return Event(3.6, 0.8, [](Track& t) {
                  Perform(t, 0.4, {{Bell, 1, 0, "B3+F#4 B2"}});
              }); }},
    };
}

}  // namespace sounds
