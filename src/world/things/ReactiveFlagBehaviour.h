#pragma once

#include "world/things/InteractableBase.h"
#include "world/things/VesselContact.h"

namespace vaylorn {

/// Something that only waits to be found.
class ReactiveFlagBehaviour final : public InteractableBase {
public:
    FIELDS(InteractableBase)
    CALLS(InteractableBase, Activate)

    void Activate() { SetDiscovered(true); }
    void OnTriggerEnter(Collider& other) override {
        if (IsVessel(other)) Activate();
    }
};

}  // namespace vaylorn
