#pragma once

#include "Instruments.h"

namespace sounds {

/// How a sound file is made, and how loud it is for its use.
struct Recipe {
    const char* Name;
    /// In LUFS, as `Track::SetLoudness` has it, and as it is heard with the volumes that a new player has.
    double Loudness;
    Track (*Make)();
};

/// One thing that happens, in one channel, so that it can be heard from its side. `drive` thickens it, as a
/// drum is that is hit hard.
Track Event(double seconds, double room, const std::function<void(Track&)>& play, double drive = 0);
void Add(Track& track, double start, double seconds, double volume, const Voice& voice);

std::vector<Recipe> MusicRecipes();
/// What buttons, messages and choices sound like.
std::vector<Recipe> InterfaceRecipes();
/// Water, wind and weapons.
std::vector<Recipe> WorldRecipes();
/// The player's own ship.
std::vector<Recipe> VesselRecipes();

}  // namespace sounds
