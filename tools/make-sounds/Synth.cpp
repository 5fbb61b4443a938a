#include "Synth.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <memory>
#include <numbers>
#include <numeric>
#include <stdexcept>
#include <utility>

namespace sounds {

namespace {

constexpr double turn = 2 * std::numbers::pi;
/// Seconds in which a struck note comes up; a sudden start would click.
constexpr double strike = 0.003;
/// Samples above this are squeezed, and none reaches 1.
constexpr double knee = 0.7, ceiling = 0.92;

double Smooth(double way) {
    const double t = std::clamp(way, 0.0, 1.0);
    return t * t * (3 - 2 * t);
}

/// An echo that comes back duller each time.
class Echo {
public:
    Echo(double seconds, double feedback) : _line(static_cast<size_t>(seconds * rate)), _feedback(feedback) {}
    double Next(double in) {
        double& place = _line[_position];
        const double out = place;
        _dull += 0.35 * (out - _dull);
        place = in + _dull * _feedback;
        _position = (_position + 1) % _line.size();
        return out;
    }

private:
    std::vector<double> _line;
    double _feedback;
    double _dull = 0;
    size_t _position = 0;
};

/// Scatters a sound in time without colouring it.
class Scatter {
public:
    explicit Scatter(double seconds) : _line(static_cast<size_t>(seconds * rate)) {}
    double Next(double in) {
        double& place = _line[_position];
        const double out = place - in * 0.5;
        place = in + out * 0.5;
        _position = (_position + 1) % _line.size();
        return out;
    }

private:
    std::vector<double> _line;
    size_t _position = 0;
};

/// The ear's way with pitches as ITU-R BS.1770 has it: the head lifts high ones, and the lowest count little.
std::vector<double> Weighted(const std::vector<double>& samples) {
    struct Stage {
        double B0, B1, B2, A1, A2;
        double X1 = 0, X2 = 0, Y1 = 0, Y2 = 0;
        double Next(double in) {
            const double out = B0 * in + B1 * X1 + B2 * X2 - A1 * Y1 - A2 * Y2;
            X2 = std::exchange(X1, in);
            Y2 = std::exchange(Y1, out);
            return out;
        }
    };
    const auto shelf = [] {
        const double k = std::tan(turn / 2 * 1681.974 / rate), q = 0.7071752, high = 1.584865,
                     band = 1.258721;
        const double a0 = 1 + k / q + k * k;
        return Stage{(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0,
                     (high - band * k / q + k * k) / a0, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
    };
    const auto highPass = [] {
        const double k = std::tan(turn / 2 * 38.13547 / rate), q = 0.5003270;
        const double a0 = 1 + k / q + k * k;
        return Stage{1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
    };
    Stage first = shelf(), second = highPass();
    std::vector<double> weighted;
    weighted.reserve(samples.size());
    for (const double sample : samples) weighted.push_back(second.Next(first.Next(sample)));
    return weighted;
}

double Squeezed(double sample) {
    const double size = std::abs(sample);
    if (size <= knee) return sample;
    return std::copysign(knee + (ceiling - knee) * std::tanh((size - knee) / (ceiling - knee)), sample);
}

double FromDecibels(double decibels) { return std::pow(10, decibels / 20); }

/// The sum of a tone's overtones at a phase, counted in turns.
double Tone(double phase, const std::vector<double>& harmonics) {
    double sample = 0;
    for (size_t i = 0; i < harmonics.size(); ++i) {
        sample += harmonics[i] * std::sin(turn * phase * static_cast<double>(i + 1));
    }
    return sample;
}

}  // namespace

Track::Track(double seconds, int channels, bool loops)
    : _channels(static_cast<size_t>(channels),
                std::vector<double>(static_cast<size_t>(std::lround(seconds * rate)))),
      _loops(loops) {}

double Track::Seconds() const { return static_cast<double>(_channels[0].size()) / rate; }

void Track::Add(double start, double seconds, double pan, const Voice& voice) {
    const bool isMono = _channels.size() == 1;
    const double gains[] = {isMono ? 1 : std::sqrt((1 - pan) / 2), std::sqrt((1 + pan) / 2)};
    const auto first = static_cast<size_t>(start * rate);
    const auto count = static_cast<size_t>(seconds * rate);
    const size_t length = _channels[0].size();
    for (size_t i = 0; i < count && (_loops || first + i < length); ++i) {
        const double sample = voice(static_cast<double>(i) / rate);
        for (size_t side = 0; side < _channels.size(); ++side) {
            _channels[side][(first + i) % length] += sample * gains[side];
        }
    }
}

void Track::AddThroughout(double pan, const Voice& voice) {
    if (_loops) {
        for (size_t i = 0; i < _channels[0].size(); ++i) voice(static_cast<double>(i) / rate);
    }
    Add(0, Seconds(), pan, voice);
}

void Track::AddRoom(double amount, double size) {
    for (size_t side = 0; side < _channels.size(); ++side) {
        std::vector<Echo> echoes;
        for (const double seconds : {0.0297, 0.0341, 0.0371, 0.0411, 0.0437, 0.0483}) {
            echoes.emplace_back(seconds * size + static_cast<double>(side) * 0.0007, 0.84);
        }
        Scatter scatters[] = {Scatter(0.0051), Scatter(0.0127), Scatter(0.0017)};
        std::vector<double>& channel = _channels[side];
        const std::vector<double> dry = channel;
        // A loop goes round once before, so that the room already rings when it begins.
        for (int round = _loops ? 0 : 1; round < 2; ++round) {
            for (size_t i = 0; i < dry.size(); ++i) {
                double wet = 0;
                for (Echo& echo : echoes) wet += echo.Next(dry[i]) / 5;
                for (Scatter& scatter : scatters) wet = scatter.Next(wet);
                channel[i] = dry[i] + wet * amount;
            }
        }
    }
}

void Track::Saturate(double drive) {
    for (auto& channel : _channels) {
        for (double& sample : channel) sample = std::tanh(sample * drive);
    }
}

void Track::FadeOut(double seconds) {
    for (auto& channel : _channels) {
        for (size_t i = 0; i < channel.size(); ++i) {
            channel[i] *= Smooth((Seconds() - static_cast<double>(i) / rate) / seconds);
        }
    }
}

double Track::Loudness() const {
    // What was heard up to each sample, all channels together.
    std::vector<double> energy(_channels[0].size() + 1);
    for (const auto& channel : _channels) {
        const std::vector<double> weighted = Weighted(channel);
        for (size_t i = 0; i < weighted.size(); ++i) energy[i + 1] += weighted[i] * weighted[i];
    }
    std::partial_sum(energy.begin(), energy.end(), energy.begin());
    const size_t length = energy.size() - 1;
    const size_t window = _loops ? length : static_cast<size_t>(0.4 * rate);
    double loudest = 1e-12;
    for (size_t end = std::min(window, length); end <= length; ++end) {
        loudest = std::max(loudest, energy[end] - energy[end - std::min(window, end)]);
    }
    return -0.691 + 10 * std::log10(loudest / static_cast<double>(window));
}

void Track::SetLoudness(double loudness) {
    const std::vector<std::vector<double>> raw = _channels;
    double level = loudness - Loudness();
    // What the squeezing takes away is given back.
    for (int round = 0; round < 12; ++round) {
        for (size_t side = 0; side < raw.size(); ++side) {
            std::transform(raw[side].begin(), raw[side].end(), _channels[side].begin(),
                           [&](double sample) { return Squeezed(sample * FromDecibels(level)); });
        }
        const double missing = loudness - Loudness();
        if (std::abs(missing) < 0.1) return;
        level += missing;
    }
    throw std::runtime_error("can't be heard as loud as " + std::to_string(loudness));
}

void Track::Write(const std::string& file, double quality) const {
    SF_INFO info{};
    info.samplerate = rate;
    info.channels = static_cast<int>(_channels.size());
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> out(sf_open(file.c_str(), SFM_WRITE, &info), &sf_close);
    if (!out) throw std::runtime_error(file + ": " + sf_strerror(nullptr));
    sf_command(out.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    std::vector<double> samples;
    for (size_t i = 0; i < _channels[0].size(); ++i) {
        for (const auto& channel : _channels) samples.push_back(channel[i]);
    }
    // The Vorbis encoder wants small portions.
    const size_t portion = 4096 * _channels.size();
    for (size_t i = 0; i < samples.size(); i += portion) {
        const size_t count = std::min(portion, samples.size() - i);
        sf_write_double(out.get(), samples.data() + i, static_cast<sf_count_t>(count));
    }
}

double Swell(double time, double seconds, double attack, double release) {
    return Smooth(time / attack) * Smooth((seconds - time) / release);
}

double Drift(double time, double period, int seed) {
    double sum = 0;
    for (const int rounds : {1, 2, 3, 5})
        sum += std::sin(turn * (rounds * time / period + seed * 0.37 * rounds));
    return std::clamp(0.5 + sum / 6, 0.0, 1.0);
}

Voice Noise(int seed, double period) {
    const auto length = static_cast<uint64_t>(std::lround(period * rate));
    return [=](double time) {
        uint64_t mix =
            static_cast<uint64_t>(std::lround(time * rate)) % length + static_cast<uint64_t>(seed) * 7919999;
        // Neighbours get numbers that have nothing to do with each other.
        mix = (mix ^ (mix >> 30)) * 0xBF58476D1CE4E5B9;
        mix = (mix ^ (mix >> 27)) * 0x94D049BB133111EB;
        return static_cast<double>((mix ^ (mix >> 31)) >> 11) / static_cast<double>(1ULL << 52) - 1;
    };
}

void Filter::Next(double in, double frequency, double width) {
    const double g = std::tan(turn / 2 * std::min(frequency, rate * 0.45) / rate);
    Band = (_first + g * (in - _second)) / (1 + g * (g + width));
    Low = _second + g * Band;
    _first = 2 * Band - _first;
    _second = 2 * Low - _second;
    High = in - width * Band - Low;
    Band *= width;
}

double Frequency(const std::string& note) {
    static const std::string names = "C D EF G A B";
    const size_t step = names.find(note.at(0)) + (note.at(1) == '#' ? 1 : 0);
    const int octave = note.back() - '0';
    return 440 * std::exp2((static_cast<double>(step) - 9) / 12 + octave - 4);
}

Voice Struck(double frequency, std::vector<Partial> partials) {
    return [=](double time) {
        double sample = 0;
        for (const Partial& partial : partials) {
            sample += partial.Level * std::exp(-time * partial.Decay) *
                      std::sin(turn * frequency * partial.Ratio * time);
        }
        return sample * Smooth(time / strike);
    };
}

Voice Held(double frequency, double seconds, double attack, double release, std::vector<double> harmonics) {
    return [=](double time) {
        double sample = 0;
        int player = 0;
        for (const double detune : {0.9988, 1.0, 1.0013}) {
            // A vibrato that sets in late.
            const double vibrato = 0.12 * Smooth(time - 0.3) * std::sin(turn * (4.6 + 0.3 * player) * time);
            sample +=
                Tone(frequency * detune * time + vibrato * frequency / 2000 + 0.21 * player++, harmonics);
        }
        return sample / 3 * Swell(time, seconds, attack, release);
    };
}

Voice Breath(double from, double to, double seconds, double attack, double width) {
    return [=, air = Air(Noise(7))](double time) mutable {
        const double way = time / seconds;
        return air.Next(time, from * std::pow(to / from, way), width) * Swell(way, 1, attack, 0.65) * 3;
    };
}

Voice Thump(double from, double to, double decay) {
    return [=, phase = 0.0](double time) mutable {
        phase += (to + (from - to) * std::exp(-time * decay * 4)) / rate;
        return Tone(phase, {1, 0.35, 0.15}) * std::exp(-time * decay) * Smooth(time / strike);
    };
}

Voice Glide(double from, double to, double seconds, std::vector<double> harmonics) {
    return [=](double time) {
        // The phase of a tone whose pitch moves evenly.
        return Tone(from * time + (to - from) * time * time / (2 * seconds), harmonics);
    };
}

}  // namespace sounds
