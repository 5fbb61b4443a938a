#pragma once

#include "state/IGameSettings.h"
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

    explicit EntryListView(IHudButtonBarPresenter& bar) : _bar(bar) {}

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

    IHudButtonBarPresenter& _bar;
    Service<ITutorialTriggers> _tutorials{this};
    Service<IGameSettings> _settings{this};
    Ref<HintPanelView> _panel;
    Subscriptions _subscriptions;
    /// Also while the upgrade screen hides it.
    bool _isShown = false;
};

}  // namespace vaylorn
