#pragma once

#include "engine/objects/Transform.h"

namespace vaylorn {

/// Shows the player how much one agent has against the vessel.
class IProvocationView {
public:
    virtual ~IProvocationView() = default;
    /// 1 when the agent is about to attack, and more than that.
    virtual void SetFillValue(float value) = 0;
};

class IProvocationViewFactory {
public:
    virtual ~IProvocationViewFactory() = default;
    /// A view that points from the vessel to the agent, and ends with either.
    virtual Ref<IProvocationView> Create(const Ref<Transform>& vessel, const Ref<Transform>& agent) = 0;
};

}  // namespace vaylorn
