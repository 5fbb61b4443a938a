#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/RectTransform.h"

namespace vaylorn {

/// Keeps its rectangle somewhere on the way between two places.
class AnchoredSlide final : public Component {
public:
    FIELDS(Component, From, To, Progress)
    using NeededTransform = RectTransform;

    Vec2F From;
    Vec2F To;
    /// 0 is `From`, 1 is `To`.
    float Progress = 1;

    void Update() override;
    /// Glides there, whether or not the game is paused.
    Tween::Handle CreateSlideTween(float target);
};

/// The same for an angle, in degrees. It stands still while the game does.
class RotationSlide final : public Component {
public:
    FIELDS(Component, FromAngle, ToAngle, Progress)
    CALLS(Component, TurnTo)

    float FromAngle = 0;
    float ToAngle = 0;
    float Progress = 1;

    void Update() override;
    Tween::Handle CreateRotateTween(float target);
    void TurnTo(float target) { CreateRotateTween(target); }
};

}  // namespace vaylorn
