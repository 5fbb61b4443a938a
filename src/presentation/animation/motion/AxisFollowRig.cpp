#include "presentation/animation/motion/AxisFollowRig.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

constexpr float unitsForWheelStep = 6;
constexpr float pixelsForRotateSpeed = 10;
/// Of the follow speed.
constexpr float trailingPart = 0.2f;

}  // namespace

void AxisFollowRig::Start() {
    _startTurn = Orientation::Of(Object()).Turn();
    _rig = World::Get().Create("View", GetTransform()).GetTransform();
    if (Target) {
        _rig->SetWorldPosition(Target->GetTransform().WorldPosition());
        _rig->SetWorldAngle(Target->GetTransform().WorldAngle());
    }
    _startPosition = _rig->WorldPosition();
}

void AxisFollowRig::Update() {
    if (!_rig) return;
    // Over the interface the wheel is for that.
    if (Mouse::Wheel().Y != 0 && PointerHoverHelper::RaycastUiAtPointer().empty())
        _rig->Position += Vec3F(Vec2F(0, unitsForWheelStep * Mouse::Wheel().Y).Rotated(_rig->Angle));
    if (Target) {
        Transform& trailing = Target->GetTransform();
        trailing.SetWorldPosition(Lerp(trailing.WorldPosition(), _rig->WorldPosition(),
                                       Time::Delta() * FollowSpeed * trailingPart));
    }
    if (!PointerHoverHelper::TryBeginWorldDrag(MouseButton::Left, _drag)) return;
    const Vec2F degrees = Mouse::Movement() / pixelsForRotateSpeed * RotateSpeed;
    Orientation& pivot = Orientation::Of(Object());
    pivot.TurnBy(Turn3F::About({0, 0, 1}, degrees.X));
    pivot.TurnOutsideBy(Turn3F::About({-1, 0, 0}, degrees.Y));
}

void AxisFollowRig::ResetView() {
    Orientation::Of(Object()).SetTurn(_startTurn);
    if (_rig) _rig->SetWorldPosition(_startPosition);
}

}  // namespace vaylorn
