#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// What the player has selected. With the mouse nothing needs to be.
class UiSelection {
public:
    static Ref<GameObject> GetSelected();
    /// Whether it is selected now: an inactive object is refused, and the selection stays. An empty reference
    /// ends the selection.
    static bool Select(const Ref<GameObject>& object);
    /// Before the last `Select`.
    static Ref<GameObject> GetPreviousSelected();
    /// For the log.
    static std::string Describe(const Ref<GameObject>& object);
};

}  // namespace vaylorn
