#include "ui/developer/DeveloperMenuPresenter.h"

#include "engine/ui/events/UiSelection.h"
#include "presentation/runtime/DebugOverlay.h"
#include "presentation/runtime/PersistentToggle.h"
#include "ui/CreateView.h"
#include "ui/developer/DeveloperMenuView.h"

namespace vaylorn {

namespace {

template <class Changed>
void WireSwitch(Toggle& toggle, bool isOn, Changed changed) {
    toggle.SetOnSilently(isOn);
    toggle.Changed().AddListener(std::move(changed));
}

}  // namespace

void DeveloperMenuPresenter::OnWired() {
    Input().PressEvents(ActionId::DeveloperMenu).Subscribe(*this, [this] { Toggle(); });
    Input().PressEvents(ActionId::SwapDevice).Subscribe(*this, [this] { UpdateInputMode(); });
}

void DeveloperMenuPresenter::Toggle() {
    if (!Configuration().DebugMode) return;
    // The report form lies above it, and gives back what it has found when it closes.
    if (GameState().IsBugReportOpen) return;
    IsOpen() ? Close() : Open();
}

void DeveloperMenuPresenter::Open(std::function<void()> closed) {
    if (IsOpen()) return;
    _hadScreenOpen = GameState().IsScreenOpen;
    _previousSelection = UiSelection::GetSelected();
    BuildView();
    GameState().IsDeveloperMenuOpen = true;
    _closed = std::move(closed);
}

void DeveloperMenuPresenter::Close() {
    if (!IsOpen()) return;
    _view->Close();
    _chosen = nullptr;
    IGameState& state = GameState();
    state.IsDeveloperMenuOpen = false;
    if (!_hadScreenOpen && !state.IsOverlayPanelShown) state.IsScreenOpen.SetAndNotify(false);
    _screens->GiveBackSelection(std::exchange(_previousSelection, nullptr));
    if (const std::function<void()> closed = std::exchange(_closed, nullptr)) closed();
}

void DeveloperMenuPresenter::Reopen() {
    _content.ProvisionAll();
    _content.ForgetFailed();
    _content.StartAll();
    Close();
    Open();
}

void DeveloperMenuPresenter::UpdateInputMode() {
    if (!Configuration().DebugMode) return;
    GameState().IsUsingGamepad ? _devices.DeactivateGamepadMode(false) : _devices.ActivateGamepadMode(false);
    DebugOverlay::Log(std::string("gamepad mode: ") + (GameState().IsUsingGamepad ? "on" : "off"));
}

void DeveloperMenuPresenter::BuildView() {
    DeveloperMenuView& view = CreateView<DeveloperMenuView>(MainView().PopupRoot());
    _view = view;
    view.CloseButton->Clicked().AddListener([this] { Close(); });
    view.ReloadButton->Clicked().AddListener([this] { Reopen(); });
    WireDisplays();
    if (_characters.Current()) WireCharacter();
    if (GameState().IsUsingGamepad) view.CloseButton->Select();
}

void DeveloperMenuPresenter::WireDisplays() {
    WireSwitch(*_view->LabelsSwitch, GameState().AreAgentLabelsShown,
               [this](bool isOn) { GameState().AreAgentLabelsShown = isOn; });
    if (const Ref<DebugOverlay> log = DebugOverlay::Instance) {
        WireSwitch(*_view->LogSwitch, log->Visible, [] { DebugOverlay::ToggleVisible(); });
    }
    if (const Ref<PersistentToggle> rate = World::Get().FindFirst<PersistentToggle>()) {
        WireSwitch(*_view->FrameRateSwitch, rate->Visible, [rate](bool isOn) { rate->SetVisible(isOn); });
    }
}

void DeveloperMenuPresenter::WireCharacter() {
    DeveloperMenuView& view = *_view;
    view.QualitiesButton->Clicked().AddListener([this] { RebuildQualityList(); });
    view.RevealButton->Clicked().AddListener([this] { RevealChart(); });
    view.RegionsButton->Clicked().AddListener([this] { BuildRegionList(); });
    view.DealButton->Clicked().AddListener([this] { RunRoutine(VisitChartCells(), this); });
    view.ApplyButton->Clicked().AddListener([this] { ApplyChosenItem(); });
    WireSwitch(*view.HeirsSwitch, _characters.Current()->SummaryFlag,
               [this](bool isOn) { _characters.Current()->SummaryFlag = isOn; });
    OfferQualities();
    WireAmountPanel(_known.Money());
    RebuildQualityList();
    BuildRegionList();
}

}  // namespace vaylorn
