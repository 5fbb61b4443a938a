#pragma once

#include "ui/ship/ISecondaryMenu.h"

namespace vaylorn {

/// Answers for the screens that are not there yet: nothing opens. An interface leaves this file when its real
/// service comes.
class ClosedDoors final : public ISecondaryMenu {
public:
    void ToggleAndActivate() override {}
};

}  // namespace vaylorn
