#pragma once

#include "engine/render/Renderer.h"

namespace vaylorn {

/// Turns its object for ever.
class RotationAnimationNonCulling : public Component {
public:
    FIELDS(Component, Direction, Speed)

    /// 0 for clockwise, anything else for counter-clockwise.
    int32_t Direction = 0;
    /// Degrees a second.
    float Speed = 0;

    void Update() override { GetTransform().Angle += (Direction == 0 ? -Speed : Speed) * Time::Delta(); }
};

/// The same while it is seen; what has no picture of its own always turns.
class RotationAnimation final : public RotationAnimationNonCulling {
public:
    FIELDS(RotationAnimationNonCulling)

    void Awake() override { _renderer = Get<Renderer>(); }
    void Update() override {
        if (!_renderer || _renderer->IsSeen()) RotationAnimationNonCulling::Update();
    }

private:
    Ref<Renderer> _renderer;
};

}  // namespace vaylorn
