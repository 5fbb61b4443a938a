#pragma once

#include "engine/animation/Animator.h"

namespace vaylorn {

/// Moves something with the steering keys along the mover's own axes, and turns it while the mouse drags.
class DebugFreeMover final : public Component {
public:
    FIELDS(Component, Controlled, DirectKeys, MoveStep, YawSpeed, PitchSpeed)

    Ref<Transform> Controlled;
    /// Off, each key moves it the other way, as if the viewer moved.
    bool DirectKeys = false;
    /// In each frame.
    float MoveStep = 1;
    float YawSpeed = 1;
    float PitchSpeed = 1;

    void Update() override;

private:
    void MoveAlong(Vec3F direction, bool isPositive) const;
    void TurnWithPointer();

    Vec2F _lastPointer;
};

/// Faces the way of the key that is held, and tells the animator beside it how fast it walks.
class AxisFacingAnimator final : public Component {
public:
    FIELDS(Component)

    static constexpr const char* SpeedParameter = "Speed";

    void Update() override;

private:
    bool _isFacingLeft = false;
};

/// Keeps the settings of a path for tools that read scenes; nothing in the program does.
class PointPathSettings final : public Component {
public:
    FIELDS(Component, OptionA, CountSetting, SizeSetting, Points, OptionB)

    bool OptionA = true;
    int32_t CountSetting = 45;
    float SizeSetting = 100;
    std::vector<Vec3F> Points = {{-3, 0, 0}, {3, 0, 0}};
    bool OptionB = true;
};

}  // namespace vaylorn
