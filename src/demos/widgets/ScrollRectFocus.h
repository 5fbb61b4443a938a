#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Shows what was selected in the scroll view beside it, with some room around, at once.
class ScrollRectFocus final : public Component {
public:
    FIELDS(Component)
    CALLS(Component, FocusSelected)

    void FocusSelected();
};

}  // namespace vaylorn
