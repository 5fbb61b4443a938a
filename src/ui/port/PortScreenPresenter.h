#pragma once

#include "ui/ScreenPresenterBase.h"
#include "ui/port/ILocationPanel.h"

namespace vaylorn {

/// Base of the screens of the main panel. In port each of them leads to the menu of the location, and is deaf
/// while that lies over it.
class PortScreenPresenter : public ScreenPresenterBase, public ILocationPanel {
public:
    FIELDS(ScreenPresenterBase)

    void SetPromptsSuppressed(bool isSuppressed) override { SuppressPrompts(isSuppressed); }
    void SetReturnSelection(const Ref<GameObject>& entry) override { _returnSelection = entry; }

protected:
    using ScreenPresenterBase::ScreenPresenterBase;

    /// An override calls this first.
    void RegisterActions() override;
    void OnAction(int32_t action, std::function<void()> handler);
    /// For left and right; the handler gets true for right.
    void OnStep(const std::function<void(bool)>& handler);
    /// Before the player's key takes the menu away.
    virtual void OnMenuLeaves() {}

private:
    bool IsMenuShown() const;
    void ToggleMenu();

    Ref<GameObject> _returnSelection;
};

}  // namespace vaylorn
