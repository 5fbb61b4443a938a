#pragma once

#include "ui/ship/ISecondaryMenu.h"

namespace vaylorn {

/// For tests of the stack of screens that have none of the ship's screens.
class NoOutfitting final : public ISecondaryMenu {
public:
    void ToggleAndActivate() override {}
};

}  // namespace vaylorn
