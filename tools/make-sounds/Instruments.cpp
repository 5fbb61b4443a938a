#include "Instruments.h"

#include <algorithm>
#include <cmath>
#include <sstream>

namespace sounds {

namespace {

std::vector<std::string> Split(const std::string& text, char separator) {
    std::istringstream stream(text);
    std::vector<std::string> parts;
    for (std::string part; std::getline(stream, part, separator);) {
        if (!part.empty()) parts.push_back(part);
    }
    return parts;
}

std::string WithBeats(const std::string& notes, double beats) {
    return notes + "/" + std::to_string(beats) + " ";
}

/// High strings and bars ring shorter than low ones, and what is left of them at last fades.
PlayedNote Ringing(double frequency, double longest, std::vector<Partial> partials) {
    const double shorter = std::sqrt(frequency / 440);
    for (Partial& partial : partials) partial.Decay *= shorter;
    const double seconds = longest / shorter;
    return {[=, struck = Struck(frequency, std::move(partials))](double time) {
                return struck(time) * std::min((seconds - time) / seconds * 4, 1.0);
            },
            seconds};
}

}  // namespace

PlayedNote Harp(double frequency, double) {
    return Ringing(frequency, 4,
                   {{1, 1, 1.5}, {2, 0.42, 2.2}, {3, 0.2, 3.2}, {4, 0.1, 4.5}, {5, 0.05, 6}, {6, 0.025, 8}});
}

PlayedNote Celesta(double frequency, double) {
    return Ringing(frequency, 4, {{1, 1, 1.5}, {2, 0.12, 2.4}, {3, 0.1, 4}, {4.02, 0.03, 7}});
}

PlayedNote Bell(double frequency, double) {
    return Ringing(frequency, 5,
                   {{0.5, 0.3, 0.9}, {1, 1, 1.3}, {1.2, 0.25, 2}, {2, 0.3, 2.4}, {3.01, 0.08, 4.5}});
}

PlayedNote Wood(double frequency, double) {
    return Ringing(frequency, 0.4, {{1, 1, 32}, {2.7, 0.35, 60}, {5.2, 0.08, 120}});
}

PlayedNote Iron(double frequency, double) {
    return Ringing(frequency, 1, {{1, 1, 9}, {2.76, 0.4, 15}, {5.4, 0.12, 26}});
}

PlayedNote Drum(double frequency, double) { return {Thump(frequency * 1.7, frequency, 5), 1.6}; }

PlayedNote Concertina(double frequency, double seconds) {
    return {Held(frequency, seconds + 0.12, 0.09, 0.2, {1, 0.5, 0.34, 0.2, 0.12, 0.07, 0.03}),
            seconds + 0.12};
}

PlayedNote Whistle(double frequency, double seconds) {
    return {Held(frequency, seconds + 0.1, 0.12, 0.25, {1, 0.14, 0.05}), seconds + 0.1};
}

PlayedNote Strings(double frequency, double seconds) {
    const double held = seconds * 1.4 + 0.4;
    return {Held(frequency, held, held * 0.4, held * 0.45, {1, 0.45, 0.25, 0.13, 0.07, 0.03}), held};
}

PlayedNote Cello(double frequency, double seconds) {
    return {Held(frequency, seconds + 0.08, 0.05, 0.14, {1, 0.6, 0.35, 0.2, 0.1, 0.05}), seconds + 0.08};
}

double CountBeats(const std::string& notes) {
    double beats = 0;
    for (const std::string& step : Split(notes, ' ')) {
        const std::vector<std::string> parts = Split(step, '/');
        beats += parts.size() > 1 ? std::stod(parts[1]) : 1;
    }
    return beats;
}

void Perform(Track& track, double secondsForBeat, const std::vector<Line>& lines) {
    for (const Line& line : lines) {
        double beat = 0;
        for (const std::string& step : Split(line.Notes, ' ')) {
            const std::vector<std::string> parts = Split(step, '/');
            const double beats = parts.size() > 1 ? std::stod(parts[1]) : 1;
            for (const std::string& note : Split(parts[0], '+')) {
                if (note == ".") continue;
                const double frequency = Frequency(note);
                const PlayedNote played = line.Sound(frequency, beats * secondsForBeat);
                track.Add(beat * secondsForBeat, played.Seconds, line.Pan,
                          [&](double time) { return line.Volume * played.Sound(time); });
            }
            beat += beats;
        }
    }
}

std::string Broken(const std::string& chords, const std::string& pattern, double beats) {
    std::string notes;
    for (const std::string& chord : Split(chords, ' ')) {
        const std::vector<std::string> tones = Split(chord, '+');
        for (const std::string& step : Split(pattern, ' ')) {
            notes += WithBeats(step == "." ? step : tones.at(std::stoul(step) - 1), beats);
        }
    }
    return notes;
}

std::string Whole(const std::string& chords, double beats) {
    std::string notes;
    for (const std::string& chord : Split(chords, ' ')) notes += WithBeats(chord, beats);
    return notes;
}

}  // namespace sounds
