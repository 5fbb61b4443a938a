#pragma once

#include "ui/menus/IEventScreen.h"
#include "ui/presenters/ISecondaryMenu.h"
#include "world/ITutorialTriggers.h"

namespace vaylorn {

/// Answers for the parts of the game that are not there yet: nothing opens. An interface
/// leaves this class when its real service comes.
class ClosedDoors final : public IEventScreen, public ISecondaryMenu, public ITutorialTriggers {
public:
    void Open() override {}
    void ToggleAndActivate() override {}
    void SetFocus(int32_t) override {}
    void AddEvents(int32_t) override {}
    void Pulse() override {}
    void SetScreenStack(const IScreenStack&) override {}
};

}  // namespace vaylorn
