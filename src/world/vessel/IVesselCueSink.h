#pragma once

#include <string>

#include "narrative/above/ICharacterProvider.h"

namespace vaylorn {

/// What the vessel does, for those who show it: the instruments on the screen.
class IVesselCueSink : public ISpecialSlotListener {
public:
    /// Overdrive is being charged; `ratio` 0 to 1.
    virtual void ChargeStarted(float ratio) = 0;
    virtual void ChargeLost() = 0;
    virtual void OverdriveEngaged() = 0;
    virtual void WindDownStarted() = 0;
    virtual void WindDownCancelled() = 0;
    virtual void HeatVented() = 0;
    virtual void SetBoostLevel(float level) = 0;

    /// Sets off an animation of the instruments.
    virtual void NamedCue(const std::string& name) = 0;
    virtual void LateralPuff() = 0;
    virtual void ScoutLaunched() = 0;
    virtual void ShipChanged() = 0;
};

}  // namespace vaylorn
