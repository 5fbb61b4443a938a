#include "ai/creatures/RangeGatedIkSolver.h"

namespace vaylorn {

namespace {

/// How often the limb is gone through in a frame: the following frames come closer.
constexpr int passes = 4;

}  // namespace

bool RangeGatedIkSolver::IsInRange() const {
    const Ref<Transform> vessel = _vessels->VesselTransform();
    return !vessel || Distance(vessel->WorldPosition().XY(), GetTransform().WorldPosition().XY()) <=
                          _configuration->WrathForgetDistance;
}

void RangeGatedIkSolver::LateUpdate() {
    if (!Target || !Tip || !IsInRange()) return;
    const Vec2F goal = Target->WorldPosition().XY();
    for (int pass = 0; pass < passes; ++pass) {
        for (auto bone = Bones.rbegin(); bone != Bones.rend(); ++bone) {
            Transform& joint = **bone;
            const Vec2F place = joint.WorldPosition().XY();
            const float turn =
                DeltaAngle((Tip->WorldPosition().XY() - place).Angle(), (goal - place).Angle());
            joint.SetWorldAngle(joint.WorldAngle() + turn);
        }
    }
}

}  // namespace vaylorn
