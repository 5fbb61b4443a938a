#pragma once

#include <cstdint>

#include "engine/base/Shared.h"

namespace vaylorn {

class CharacterQuality;
class EquipmentSlot;
class Quality;
class SessionStateModel;

/// Told of changes of a character, after they were made, in the order of registration. It may change the
/// character itself.
class ISessionStateListener {
public:
    virtual ~ISessionStateListener() = default;

    virtual void OnActionPointsSpent(SessionStateModel&, int32_t) {}
    virtual void OnReservePointsSpent(SessionStateModel&, int32_t) {}
    virtual void OnEntryChanged(SessionStateModel&, const Shared<CharacterQuality>&) {}
    virtual void OnEquipped(SessionStateModel&, const Shared<Quality>&) {}
    virtual void OnUnequipped(SessionStateModel&, const Shared<Quality>&) {}
    virtual void OnObservedNumberChanged(SessionStateModel&) {}
    virtual void OnSlotChanged(const Shared<EquipmentSlot>&) {}
    /// Of the boiler; while this runs, the character still has the old value.
    virtual void OnHeatChanged(int32_t) {}
};

}  // namespace vaylorn
