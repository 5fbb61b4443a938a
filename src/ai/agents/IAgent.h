#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

struct AiMeasureContext;

/// A ship or creature that acts by itself, as its weapons and other helpers know it. It is also an
/// `AgentMovementBase`.
class IAgent {
public:
    virtual ~IAgent() = default;

    virtual float CurrentHealth() const = 0;
    /// Too far from the player to do anything.
    virtual bool IsAsleep() const = 0;
    /// How things stood when it last fought; null until then.
    virtual const AiMeasureContext* GetLastContext() const = 0;
    /// Fires those of its weapons that it can use during a charge.
    virtual void FireWhileCharging(const Ref<GameObject>& target) = 0;
};

}  // namespace vaylorn
