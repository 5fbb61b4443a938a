#pragma once

#include "engine/physics/Collider.h"
#include "presentation/ObjectTags.h"

namespace vaylorn {

/// Whether it is the player's vessel that comes or goes; also one that has just been destroyed.
inline bool IsVessel(const Collider& other) { return other.Object().Tag == tags::Player; }

}  // namespace vaylorn
