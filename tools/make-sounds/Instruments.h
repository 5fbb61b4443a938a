#pragma once

#include "Synth.h"

namespace sounds {

/// How a note sounds that is meant to last so many seconds, and for how long it is heard.
struct PlayedNote {
    Voice Sound;
    double Seconds;
};
using Instrument = PlayedNote (*)(double frequency, double seconds);

// Struck and plucked ones ring on, whatever follows.

PlayedNote Harp(double frequency, double seconds);
PlayedNote Celesta(double frequency, double seconds);
PlayedNote Bell(double frequency, double seconds);
PlayedNote Wood(double frequency, double seconds);
PlayedNote Iron(double frequency, double seconds);
PlayedNote Drum(double frequency, double seconds);

// Blown and bowed ones end with their note.

PlayedNote Concertina(double frequency, double seconds);
PlayedNote Whistle(double frequency, double seconds);
PlayedNote Strings(double frequency, double seconds);
/// Quicker strings, for rhythms.
PlayedNote Cello(double frequency, double seconds);

/// One player's notes: `A4/2` is held for two beats, `D3+A3` are played together, `.` is a rest; a note
/// without a length has one beat.
struct Line {
    Instrument Sound;
    double Volume;
    /// From -1, left, to 1.
    double Pan;
    std::string Notes;
};

/// How many beats the notes last.
double CountBeats(const std::string& notes);
void Perform(Track& track, double secondsForBeat, const std::vector<Line>& lines);
/// The notes that a pattern picks out of each chord: "1 3 2 3" has one beat for each of its numbers, times
/// `beats`.
std::string Broken(const std::string& chords, const std::string& pattern, double beats = 1);
/// All chords, each held for so many beats.
std::string Whole(const std::string& chords, double beats);

}  // namespace sounds
