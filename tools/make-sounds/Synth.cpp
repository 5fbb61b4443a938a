#include "Synth.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <random>
#include <stdexcept>

namespace sounds {

namespace {

constexpr double turn = 2 * std::numbers::pi;
/// Seconds in which a struck note comes up; a sudden start would click.
constexpr double strike = 0.002;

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

}  // namespace

Track::Track(double seconds, bool loops) : _loops(loops) {
    for (auto& channel : _channels) channel.resize(static_cast<size_t>(std::lround(seconds * rate)));
}

void Track::Add(double start, double seconds, double pan, const std::function<double(double)>& voice) {
    const double gains[] = {std::sqrt((1 - pan) / 2), std::sqrt((1 + pan) / 2)};
    const auto first = static_cast<size_t>(start * rate);
    const auto count = static_cast<size_t>(seconds * rate);
    const size_t length = _channels[0].size();
    for (size_t i = 0; i < count && (_loops || first + i < length); ++i) {
        const double sample = voice(static_cast<double>(i) / rate);
        for (int side = 0; side < 2; ++side) _channels[side][(first + i) % length] += sample * gains[side];
    }
}

void Track::AddRoom(double amount, double size) {
    for (int side = 0; side < 2; ++side) {
        std::vector<Echo> echoes;
        for (const double seconds : {0.0297, 0.0371, 0.0411, 0.0437}) {
            echoes.emplace_back(seconds * size + side * 0.0007, 0.84);
        }
        Scatter scatters[] = {Scatter(0.005), Scatter(0.0017)};
        std::vector<double>& channel = _channels[side];
        const std::vector<double> dry = channel;
        // A loop goes round once before, so that the room already rings when it begins.
        for (int round = _loops ? 0 : 1; round < 2; ++round) {
            for (size_t i = 0; i < dry.size(); ++i) {
                double wet = 0;
                for (Echo& echo : echoes) wet += echo.Next(dry[i]) / 4;
                for (Scatter& scatter : scatters) wet = scatter.Next(wet);
                channel[i] = dry[i] + wet * amount;
            }
        }
    }
}

void Track::FadeOut(double seconds) {
    const double length = static_cast<double>(_channels[0].size()) / rate;
    for (auto& channel : _channels) {
        for (size_t i = 0; i < channel.size(); ++i) {
            channel[i] *= Smooth((length - static_cast<double>(i) / rate) / seconds);
        }
    }
}

void Track::Normalize(double peak) {
    double loudest = 0;
    for (const auto& channel : _channels) {
        for (const double sample : channel) loudest = std::max(loudest, std::abs(sample));
    }
    if (loudest == 0) return;
    for (auto& channel : _channels) {
        for (double& sample : channel) sample *= peak / loudest;
    }
}

void Track::Write(const std::string& file) const {
    const bool isMono = _channels[0] == _channels[1];
    const bool isFlac = file.ends_with(".flac");
    SF_INFO info{};
    info.samplerate = rate;
    info.channels = isMono ? 1 : 2;
    info.format = isFlac ? SF_FORMAT_FLAC | SF_FORMAT_PCM_16 : SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> out(sf_open(file.c_str(), SFM_WRITE, &info), &sf_close);
    if (!out) throw std::runtime_error(file + ": " + sf_strerror(nullptr));
    double quality = 0.2;
    sf_command(out.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    std::vector<double> samples;
    for (size_t i = 0; i < _channels[0].size(); ++i) {
        for (int side = 0; side < info.channels; ++side) samples.push_back(_channels[side][i]);
    }
    // The Vorbis encoder wants small portions.
    const size_t portion = 4096 * static_cast<size_t>(info.channels);
    for (size_t i = 0; i < samples.size(); i += portion) {
        const size_t count = std::min(portion, samples.size() - i);
        sf_write_double(out.get(), samples.data() + i, static_cast<sf_count_t>(count));
    }
}

double Frequency(const std::string& note) {
    static const std::string names = "C D EF G A B";
    const size_t step = names.find(note.at(0)) + (note.at(1) == '#' ? 1 : 0);
    const int octave = note.back() - '0';
    return 440 * std::exp2((static_cast<double>(step) - 9) / 12 + octave - 4);
}

std::function<double(double)> Struck(double frequency, std::vector<Partial> partials) {
    return [=](double time) {
        double sample = 0;
        for (const Partial& partial : partials) {
            sample += partial.Level * std::exp(-time * partial.Decay) *
                      std::sin(turn * frequency * partial.Ratio * time);
        }
        return sample * std::min(time / strike, 1.0);
    };
}

std::function<double(double)> Held(double frequency, double seconds, double attack, double release) {
    return [=](double time) {
        const double swell = Smooth(time / attack) * Smooth((seconds - time) / release);
        // Two voices, a little apart, beat slowly against each other.
        double sample = 0;
        for (const double detune : {0.9985, 1.0015}) {
            const double phase = turn * frequency * detune * time;
            sample += std::sin(phase) + 0.3 * std::sin(2 * phase) + 0.1 * std::sin(3 * phase);
        }
        return sample * swell * 0.5;
    };
}

std::function<double(double)> Breath(double from, double to, double seconds) {
    return [=, noise = std::minstd_rand(7), low = 0.0, band = 0.0](double time) mutable {
        const double way = time / seconds;
        const double white = static_cast<double>(noise()) / std::minstd_rand::max() * 2 - 1;
        const double cut = 2 * std::sin(turn / 2 * from * std::pow(to / from, way) / rate);
        low += cut * band;
        band += cut * (white - low - 0.6 * band);
        return band * Smooth(way * 4) * Smooth((1 - way) * 1.5);
    };
}

}  // namespace sounds
