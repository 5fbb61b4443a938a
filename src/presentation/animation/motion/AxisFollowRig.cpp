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
    _startAngle = GetTransform().WorldAngle();
    _rig = World::Get().Create("View", GetTransform()).GetTransform();
    if (Target) {
        _rig->SetWorldPosition(Target->GetTransform().WorldPosition());
        _rig->SetWorldAngle(Target->GetTransform().WorldAngle());
    }
    _startPosition = _rig->WorldPosition();
}

void AxisFollowRig::Update() {
    if (!_rig) return;
    const Vec2F step = _rig->Up() * (unitsForWheelStep * Mouse::Wheel().Y);
    _rig->SetWorldPosition(_rig->WorldPosition() + Vec3F(step));
    if (Target) {
        Transform& trailing = Target->GetTransform();
        trailing.SetWorldPosition(Lerp(trailing.WorldPosition(), _rig->WorldPosition(),
                                       Time::Delta() * FollowSpeed * trailingPart));
    }
    if (PointerHoverHelper::TryBeginWorldDrag(MouseButton::Left, _drag))
        GetTransform().Angle += Mouse::Movement().X / pixelsForRotateSpeed * RotateSpeed;
}

void AxisFollowRig::ResetView() {
    GetTransform().SetWorldAngle(_startAngle);
    if (_rig) _rig->SetWorldPosition(_startPosition);
}

}  // namespace vaylorn
