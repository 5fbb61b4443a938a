#pragma once

#include <optional>

#include "engine/ui/events/Handlers.h"

namespace vaylorn {

/// Where keys or a stick point, once they are pushed beyond `threshold`. A hand trembles: what is held
/// already goes on until it rests, or until another way is clearly meant.
std::optional<Direction> DirectionOf(Vec2F steering, float threshold, std::optional<Direction> held);

}  // namespace vaylorn
