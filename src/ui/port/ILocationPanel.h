#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// A screen that the menu of a location opens.
class ILocationPanel {
public:
    virtual ~ILocationPanel() = default;
    /// While the menu lies over it.
    virtual void SetPromptsSuppressed(bool isSuppressed) = 0;
    /// The entry that led here: the player who goes back to the menu finds it selected.
    virtual void SetReturnSelection(const Ref<GameObject>& entry) = 0;
};

}  // namespace vaylorn
