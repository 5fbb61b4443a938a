#include "presentation/animation/motion/SpringBones.h"

#include "presentation/MathUtilities.h"

namespace vaylorn {

void BoneAimFollower::Awake() { _restAngle = GetTransform().Angle; }

void BoneAimFollower::Start() {
    _tip = _previousTip = GetTransform().TransformPoint({Length, 0}).XY();
    _springLength = Distance(Root(), _tip);
}

void BoneAimFollower::UpdateSpring(float blendRatio) {
    Transform& own = GetTransform();
    if (!KeepRotation) own.Angle = _restAngle;
    // Stiffness, drag and gravity are ways in one frame, not accelerations.
    const Vec2F pull = own.Right() * Stiffness + (_previousTip - _tip) * Drag + Gravity;
    const Vec2F old = std::exchange(_tip, _tip + (_tip - _previousTip) + pull);
    _tip = AtFullLength(_tip);
    LeaveColliders();
    _previousTip = old;
    own.SetWorldAngle(MathUtilities::LerpAngle(own.WorldAngle(), (_tip - Root()).Angle(), blendRatio));
}

void BoneAimFollower::LeaveColliders() {
    for (const Ref<SpringCollider>& collider : Colliders) {
        if (!collider) continue;
        const Vec2F centre = collider->GetTransform().WorldPosition().XY();
        const float reach = Radius + collider->Radius;
        if (Distance(_tip, centre) <= reach)
            _tip = AtFullLength(centre + (_tip - centre).Normalized() * reach);
    }
}

void SpringBoneManager::LateUpdate() {
    // The steps count frames, so a paused game would swing on.
    if (Time::Delta() == 0) return;
    for (const Ref<BoneAimFollower>& bone : Bones) {
        if (bone && BlendRatio > bone->Threshold) bone->UpdateSpring(BlendRatio);
    }
}

}  // namespace vaylorn
