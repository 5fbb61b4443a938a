#pragma once

#include "engine/objects/Component.h"

namespace vaylorn {

class Discovery;

/// The things that the vessel has in reach, and what comes of using them.
class IPropInteractionService {
public:
    virtual ~IPropInteractionService() = default;
    virtual void AddProp(int32_t eventId, const Ref<Discovery>& prop) = 0;
    virtual void RemoveProp(const Ref<Discovery>& prop, int32_t eventId) = 0;
    /// Uses the thing that came into reach last. `force`: also in Overdrive.
    virtual void Interact(bool force) = 0;
    /// Forgets all things.
    virtual void Reset() = 0;
    virtual void Clear() = 0;
    /// The one that is being used.
    virtual Ref<Discovery> CurrentProp() const = 0;

    /// The things stay in reach.
    virtual void HidePrompt() = 0;
    virtual void RefreshPrompt() = 0;
    /// Uses it without the player.
    virtual void TriggerProp(const Ref<Discovery>& prop) = 0;
};

}  // namespace vaylorn
