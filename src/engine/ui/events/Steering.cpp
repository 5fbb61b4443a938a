#include "engine/ui/events/Steering.h"

namespace vaylorn {

namespace {

/// What is held rests only below this part of what it took to begin.
constexpr float restPart = 2.0f / 3;
/// How much further another way must be pushed to be meant.
constexpr float clearlyFurther = 1.5f;

/// Up to 1; below 0 when it is pushed the other way.
float PushTowards(Direction direction, Vec2F steering) {
    const float along =
        direction == Direction::Left || direction == Direction::Right ? steering.X : steering.Y;
    return direction == Direction::Left || direction == Direction::Down ? -along : along;
}

}  // namespace

std::optional<Direction> DirectionOf(Vec2F steering, float threshold, std::optional<Direction> held) {
    const bool isAcross = std::abs(steering.X) > std::abs(steering.Y);
    const float furthest = std::abs(isAcross ? steering.X : steering.Y);
    const float along = held ? PushTowards(*held, steering) : 0;
    if (along >= threshold * restPart && furthest < along * clearlyFurther) return held;
    if (furthest <= threshold) return std::nullopt;
    if (isAcross) return steering.X > 0 ? Direction::Right : Direction::Left;
    return steering.Y > 0 ? Direction::Up : Direction::Down;
}

}  // namespace vaylorn
