#pragma once

#include "engine/ui/CanvasGroup.h"
#include "world/above/IMainUiView.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// Lets the pointer reach the group beside it only while the group can be seen, and gives the focus to the
/// other panel.
class CanvasGroupFocusToggle final : public Component {
public:
    FIELDS(Component, _isSide)
    CALLS(Component, ToggleFocus)

    /// Only from the group that the switch belongs to, and not before the side panel is there.
    void ToggleFocus() {
        const Ref<CanvasGroup> panel = _mainView->SidePanel();
        if (panel && panel->Alpha() >= 1) _screens->ToggleFocusFrom(_isSide);
    }

    void Awake() override { _group = Get<CanvasGroup>(); }
    void Update() override {
        if (!_group) return;
        const bool isSeen = _group->Alpha() > 0;
        if (isSeen == _group->BlocksRays()) return;
        _group->SetInteractable(isSeen);
        _group->SetBlocksRays(isSeen);
    }

private:
    /// It stands on a side screen.
    bool _isSide = false;

    Service<IScreenStack> _screens{this};
    Service<IMainUiView> _mainView{this};
    Ref<CanvasGroup> _group;
};

}  // namespace vaylorn
