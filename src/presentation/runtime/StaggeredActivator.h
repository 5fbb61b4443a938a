#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"

namespace vaylorn {

class GameObject;

/// Switches many objects on, a few in each frame, so that a region appears without a hitch.
class StaggeredActivator final : public Component {
public:
    FIELDS(Component, Objects, PerFrame)

    /// False while a region's objects are being switched on; messages and agents wait for it.
    static inline bool ActivationDone = true;

    std::vector<Ref<GameObject>> Objects;
    int32_t PerFrame = 3;

    void Activate();
    void Deactivate();

private:
    static Routine SwitchOn(Ref<StaggeredActivator> activator);

    int32_t _activatedCount = 0;
};

}  // namespace vaylorn
