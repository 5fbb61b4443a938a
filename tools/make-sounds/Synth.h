#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace sounds {

constexpr int rate = 32000;

/// The sample at a time since the start. It is asked in order, so it may remember.
using Voice = std::function<double(double time)>;

/// A sound in the making, in one channel or two. In one that loops, what rings on behind the end comes in
/// again at the beginning, so that nobody hears the seam.
class Track {
public:
    explicit Track(double seconds, int channels = 1, bool loops = false);

    double Seconds() const;
    /// `pan` goes from -1, left, to 1.
    void Add(double start, double seconds, double pan, const Voice& voice);
    /// From the beginning to the end; for a loop the voice has gone round once before.
    void AddThroughout(double pan, const Voice& voice);
    /// Echoes of a room; `size` 1 is a cabin, 2 a hall.
    void AddRoom(double amount, double size);
    /// Thickens it, as a drum does that is hit hard.
    void Saturate(double drive);
    void FadeOut(double seconds);

    /// As loud as people hear it, in LUFS: a loop as a whole, else the loudest 0.4 seconds.
    double Loudness() const;
    /// Throws when the sound is too short or too sharp to be that loud.
    void SetLoudness(double loudness);
    /// As Ogg Vorbis. `quality` goes from 0 to 1; noise needs little.
    void Write(const std::string& file, double quality) const;

private:
    std::vector<std::vector<double>> _channels;
    bool _loops;
};

/// Comes up and goes away smoothly within a length.
double Swell(double time, double seconds, double attack, double release);
/// Wanders between 0 and 1, and is back where it was after a period.
double Drift(double time, double period, int seed);

/// Noise in which all pitches are alike. It repeats after a period, for loops.
Voice Noise(int seed, double period = 60);

/// Lets pass what lies below, around or above a frequency, which may move.
class Filter {
public:
    /// `width` is that of the band, in parts of its frequency.
    void Next(double in, double frequency, double width = 1.4);
    double Low = 0, Band = 0, High = 0;

private:
    double _first = 0, _second = 0;
};

/// One part of a struck sound: its frequency as a multiple of the note's, and how fast it dies away.
struct Partial {
    double Ratio;
    double Level;
    double Decay;
};

/// Hertz of "A4", "F#3".
double Frequency(const std::string& note);
/// Struck once, then left to ring.
Voice Struck(double frequency, std::vector<Partial> partials);
/// Held for its length. `harmonics` are the levels of the overtones; three players are a little apart.
Voice Held(double frequency, double seconds, double attack, double release, std::vector<double> harmonics);
/// Noise around a frequency, without the hiss above it.
class Air {
public:
    explicit Air(Voice noise) : _noise(std::move(noise)) {}
    double Next(double time, double frequency, double width) {
        _band.Next(_noise(time), frequency, width);
        _shade.Next(_band.Band, frequency * 2.2);
        return _shade.Low;
    }

private:
    Voice _noise;
    Filter _band;
    Filter _shade;
};

/// Air or water that moves: noise around a frequency that glides from one to the other.
Voice Breath(double from, double to, double seconds, double attack = 0.25, double width = 0.8);
/// A skin, a hull or the air, hit: the pitch falls, and it dies away.
Voice Thump(double from, double to, double decay);
/// A tone that glides evenly.
Voice Glide(double from, double to, double seconds, std::vector<double> harmonics);

}  // namespace sounds
