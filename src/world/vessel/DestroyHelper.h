#pragma once

#include "ai/movement/Handling.h"
#include "presentation/audio/GameSoundEvents.h"
#include "world/vessel/AnimatorStateSetter.h"

namespace vaylorn {

/// What makes one kind of ship: its model, its sounds and how it sails. It is put below the vessel, and
/// destroyed when the captain changes to another ship.
class DestroyHelper final : public Component, public Handling {
public:
    FIELDS(Component, MaxForwardInput, MaxReverseInput, LateralThrust, AngularThrust, MinAngularThrustFactor,
           MaxSpeed, Mass, Drag, IdleDragFactor, AngularDrag, SpeedClampBlend, LateralHeatRate,
           LateralCoolRate, Rig, Sounds, ShipObjects)

    Ref<AnimatorStateSetter> Rig;
    Ref<GameSoundEvents> Sounds;
    /// The lamps, which the captain can put out.
    std::vector<Ref<GameObject>> ShipObjects;

    void DestroySelf();
};

}  // namespace vaylorn
