#pragma once

#include <functional>
#include <string>
#include <vector>

namespace sounds {

constexpr int rate = 32000;

/// Sound in two channels that notes are added to. In one that loops, what rings on behind the end comes in
/// again at the beginning, so that nobody hears the seam.
class Track {
public:
    explicit Track(double seconds, bool loops = false);

    /// `voice` gives the sample at a time since the start. `pan` goes from -1, left, to 1.
    void Add(double start, double seconds, double pan, const std::function<double(double time)>& voice);
    void AddRoom(double amount, double size);
    void FadeOut(double seconds);
    /// Brings the loudest sample to a level below 1.
    void Normalize(double peak);
    /// As FLAC or Ogg Vorbis, by the ending; one channel when both are the same.
    void Write(const std::string& file) const;

private:
    std::vector<double> _channels[2];
    bool _loops;
};

/// One part of an instrument's sound: its frequency as a multiple of the note's, and how fast it dies away.
struct Partial {
    double Ratio;
    double Level;
    double Decay;
};

/// Hertz of "A4", "F#3".
double Frequency(const std::string& note);
/// Struck once, then left to ring.
std::function<double(double)> Struck(double frequency, std::vector<Partial> partials);
/// Swells and fades within its length.
std::function<double(double)> Held(double frequency, double seconds, double attack, double release);
/// Air that moves: noise around a frequency that glides from one to the other.
std::function<double(double)> Breath(double from, double to, double seconds);

}  // namespace sounds
