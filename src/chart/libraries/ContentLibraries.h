#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

class ContentLibraries {
public:
    /// Empty, with a line in the log, when the component is gone.
    static Ref<GameObject> SafeGetGameObject(const Ref<Component>& component);
    /// The game's own page, in the player's browser.
    static void OpenWebPage();
};

}  // namespace vaylorn
