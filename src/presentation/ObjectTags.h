#pragma once

#include <string_view>

// The names by which the game tells objects apart when they meet. Prefabs and scenes give them to their
// objects.

namespace vaylorn::tags {

/// The player's vessel; also the layer of its solid parts, on which agents' shots look for it.
inline constexpr std::string_view Player = "Player";
/// Other ships and creatures; also their layer.
inline constexpr std::string_view Agent = "Agent";
/// Breaks when a shot hits it.
inline constexpr std::string_view Destructible = "Destructible";
/// Shots pass through it.
inline constexpr std::string_view Ignored = "Ignored";
/// Zones around agents: who enters one provokes them.
inline constexpr std::string_view Provoking = "Provoking";

inline bool IsActor(std::string_view tag) { return tag == Player || tag == Agent; }

// Layers only.

/// Nobody looks through it.
inline constexpr std::string_view Obstacle = "Obstacle";
/// Triggers that agents go around.
inline constexpr std::string_view KeepOut = "KeepOut";

}  // namespace vaylorn::tags
