#include "ui/hud/hints/EntryListView.h"

#include "ui/CreateView.h"

namespace vaylorn {

namespace {

constexpr float scrollTime = 0.5f;

}  // namespace

void EntryListView::OnWired() {
    _tutorials->Fired().Subscribe(*this, [this] { OnHintShown(); });
    _tutorials->ShownChanged().Subscribe(*this, [this] { Release(); });
    _tutorials->ShownCleared().Subscribe(*this, [this] { Release(); });
    // Whoever takes up the mouse has the hint that the gamepad was shown.
    GameState().IsUsingGamepad.Subscribe(*this, [this](bool isUsed) {
        if (!isUsed && _tutorials->GetHintThatIsUp()) OnHintShown();
    });
}

void EntryListView::OnHintShown() {
    if (GameState().IsUsingGamepad || _settings->AreHintsHidden()) return;
    Refresh();
    _panel->Scroller().TweenNormalizedPosition(1, scrollTime);
}

void EntryListView::Refresh() {
    if (!_panel) CreatePanel();
    for (const Ref<Transform>& row : _panel->RowParent().Children()) World::Get().Destroy(row->Object());
    for (const Shared<Tutorial>& hint : _tutorials->GetShownTutorials()) {
        HintRowView& row = CreateView<HintRowView>(_panel->RowParent());
        row.Setup(*hint);
        row.GetTransform().MoveToFront();
    }
    Show();
}

void EntryListView::CreatePanel() {
    _panel = CreateView<HintPanelView>(MainView().HintsRoot());
    _panel->CloseButton().Clicked().Subscribe(*_panel, [this] { Close(); });
    _panel->HideButton().Clicked().Subscribe(*_panel, [this] { Hide(); });
    _subscriptions.Add(GameState().IsUsingGamepad.Subscribe([this](bool isUsed) {
        if (isUsed) TakeOff();
    }));
    // A hint about that screen comes after this, and stands beside it.
    _subscriptions.Add(GameState().IsOverlayPanelShown.Subscribe([this](bool isOpen) {
        if (isOpen) Hide();
        _panel->StandBesideRightPanel(isOpen);
    }));
    _subscriptions.Add(GameState().IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Hide();
    }));
    _subscriptions.Add(GameState().IsUpgradeScreenOpen.Subscribe(
        [this](bool isOpen) { _panel->SetActive(_isShown && !isOpen); }));
}

void EntryListView::Show() {
    _isShown = true;
    if (_panel) _panel->SetActive(!GameState().IsUpgradeScreenOpen);
}

void EntryListView::Hide() {
    _tutorials->PutAway();
    TakeOff();
}

void EntryListView::TakeOff() {
    _isShown = false;
    if (_panel) _panel->SetActive(false);
}

void EntryListView::Close() {
    SetHintsHidden(true);
    Release();
}

void EntryListView::Release() {
    _subscriptions.Dispose();
    if (_panel) _panel->Close();
    _panel = nullptr;
    _isShown = false;
}

void EntryListView::SetHintsHidden(bool areHidden) {
    _settings->SetHintsHidden(areHidden);
    _settings->Commit();
    _bar.SetHintsHidden(areHidden);
}

}  // namespace vaylorn
