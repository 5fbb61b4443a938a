#include "demos/movers/Walkers.h"

#include "demos/DemoInput.h"
#include "engine/objects/Orientation.h"

namespace vaylorn {

namespace {

constexpr float degreesPerPixel = -2;

}  // namespace

void DebugFreeMover::Update() {
    const Orientation& own = Orientation::Of(Object());
    if (DemoInput::IsUpHeld()) {
        MoveAlong(own.Forward(), DirectKeys);
    } else if (DemoInput::IsDownHeld()) {
        MoveAlong(own.Forward(), !DirectKeys);
    }
    if (DemoInput::IsLeftHeld()) {
        MoveAlong(own.Right(), !DirectKeys);
    } else if (DemoInput::IsRightHeld()) {
        MoveAlong(own.Right(), DirectKeys);
    }
    TurnWithPointer();
}

void DebugFreeMover::MoveAlong(Vec3F direction, bool isPositive) const {
    Controlled->SetWorldPosition(Controlled->WorldPosition() +
                                 direction * (isPositive ? MoveStep : -MoveStep));
}

void DebugFreeMover::TurnWithPointer() {
    if (Mouse::WentDown(MouseButton::Left)) _lastPointer = Mouse::Position();
    if (!Mouse::IsHeld(MouseButton::Left)) return;
    const Vec2F turn = (Mouse::Position() - std::exchange(_lastPointer, Mouse::Position())) * degreesPerPixel;
    Orientation::Of(Controlled->Object())
        .TurnBy(Turn3F::FromAngles({turn.Y * PitchSpeed, turn.X * YawSpeed}));
}

void AxisFacingAnimator::Update() {
    const float side = DemoInput::Horizontal();
    if (side != 0 && std::exchange(_isFacingLeft, side < 0) != (side < 0)) {
        Orientation::Of(Object()).TurnOutsideBy(Turn3F::About({0, 1, 0}, 180));
    }
    Get<Animator>()->SetFloat(SpeedParameter, std::abs(side));
}

}  // namespace vaylorn
