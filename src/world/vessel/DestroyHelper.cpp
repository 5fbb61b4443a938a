#include "world/vessel/DestroyHelper.h"

#include "ai/movement/AgentMovementBase.h"
#include "engine/objects/World.h"

namespace vaylorn {

void DestroyHelper::ApplyMovementTo(AgentMovementBase& actor) const {
    actor.MaxForwardInput = MaxForwardInput;
    actor.MaxReverseInput = MaxReverseInput;
    actor.LateralThrust = LateralThrust;
    actor.AngularThrust = AngularThrust;
    actor.MinAngularThrustFactor = MinAngularThrustFactor;
    actor.MaxSpeed = MaxSpeed;
    actor.Mass = Mass;
    actor.Drag = Drag;
    actor.IdleDragFactor = IdleDragFactor;
    actor.AngularDrag = AngularDrag;
    actor.SpeedClampBlend = SpeedClampBlend;
    actor.LateralHeatRate = LateralHeatRate;
    actor.LateralCoolRate = LateralCoolRate;
}

void DestroyHelper::DestroySelf() { World::Get().Destroy(Object()); }

}  // namespace vaylorn
