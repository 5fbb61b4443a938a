#pragma once

#include "presentation/audio/GameSoundEvents.h"
#include "world/vessel/AnimatorStateSetter.h"

namespace vaylorn {

class AgentMovementBase;

/// What makes one kind of ship: its model, its sounds and how it sails. It is put below the vessel, and
/// destroyed when the captain changes to another ship.
class DestroyHelper final : public Component {
public:
    FIELDS(Component, MaxForwardInput, MaxReverseInput, LateralThrust, AngularThrust, MinAngularThrustFactor,
           MaxSpeed, Mass, Drag, IdleDragFactor, AngularDrag, SpeedClampBlend, LateralHeatRate,
           LateralCoolRate, Rig, Sounds, ShipObjects)

    // As in `AgentMovementBase`, which gets them.

    float MaxForwardInput = 0;
    float MaxReverseInput = 0;
    float LateralThrust = 0;
    float AngularThrust = 0;
    float MinAngularThrustFactor = 0.5f;
    float MaxSpeed = 100;
    float Mass = 0;
    float Drag = 0;
    float IdleDragFactor = 2;
    float AngularDrag = 0;
    float SpeedClampBlend = 1;
    float LateralHeatRate = 1;
    float LateralCoolRate = 0.5f;

    Ref<AnimatorStateSetter> Rig;
    Ref<GameSoundEvents> Sounds;
    /// The lamps, which the captain can put out.
    std::vector<Ref<GameObject>> ShipObjects;

    void ApplyMovementTo(AgentMovementBase& actor) const;
    void DestroySelf();
};

}  // namespace vaylorn
