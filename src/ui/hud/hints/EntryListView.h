#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "ui/PresenterBase.h"
#include "ui/hud/hints/HintPanelView.h"
#include "world/above/IHudButtonBarPresenter.h"
#include "world/hints/ITutorialTriggers.h"

namespace vaylorn {

/// Lists the hints that were shown, the newest on top, until the player wants no more of them. No view, but
/// the presenter of one. Make it before the first tutorial can come.
class EntryListView final : public PresenterBase {
public:
    FIELDS(PresenterBase)

    EntryListView(ICharacterProvider& characters, IHudButtonBarPresenter& bar)
        : _characters(characters), _bar(bar) {}

    /// No more hints, until the options bring them back.
    void Close();
    void Hide();
    void Show();
    bool IsShown() const { return _panel && _panel->IsActive(); }
    void SetHintsHidden(bool areHidden);

private:
    void OnWired() override;
    void OnHintShown();
    /// From the screen, but not from the player.
    void TakeOff();
    void Refresh();
    void CreatePanel();
    void Release();

    ICharacterProvider& _characters;
    IHudButtonBarPresenter& _bar;
    Service<ITutorialTriggers> _tutorials{this};
    Ref<HintPanelView> _panel;
    Subscriptions _subscriptions;
    /// Also while the upgrade screen hides it.
    bool _isShown = false;
};

}  // namespace vaylorn
