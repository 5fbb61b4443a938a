#include "engine/physics/Effector.h"

namespace vaylorn {

Vec2F PointEffector::ForceAt(Vec2F position) const {
    const Vec2F way = position - GetTransform().WorldPosition().XY();
    // Right at the centre a fading force would grow without limit.
    const float distance = std::max(way.Length(), 1.0f);
    const Vec2F force = way.Normalized() * ForceMagnitude;
    switch (Mode) {
        case ForceMode::Constant:
            return force;
        case ForceMode::InverseLinear:
            return force / distance;
        case ForceMode::InverseSquared:
            return force / (distance * distance);
    }
    return {};
}

Vec2F AreaEffector::ForceAt(Vec2F) const {
    return Vec2F::FromAngle(GetTransform().WorldAngle() + ForceAngle, ForceMagnitude);
}

}  // namespace vaylorn
