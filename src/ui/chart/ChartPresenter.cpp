#include "ui/chart/ChartPresenter.h"

#include "content/CategoryCodes.h"
#include "engine/input/Controls.h"
#include "engine/reactive/RxHelpers.h"
#include "engine/time/Timers.h"
#include "engine/ui/events/UiSelection.h"
#include "state/Gate.h"
#include "ui/CreateView.h"

namespace vaylorn {

namespace {

constexpr float artFadeTime = 0.5f;

const Gate& ChartGate() {
    static const Gate gate =
        Gate::OfScreens().Without({&IGameState::IsDeveloperMenuOpen, &IGameState::IsChartOpen,
                                   &IGameState::IsCharacterCreationOpen, &IGameState::IsIntroShowing});
    return gate;
}

}  // namespace

void ChartPresenter::Initialize() {
    Dispose();
    _screen = CreateView<PopupWithPreviewView>(MainView().ChartRoot());
    _subscriptions.Add(Input().PressEvents().Subscribe(
        [this](const InputActionEvent& event) { OnInputAction(event.Action); }));
    _subscriptions.Add(EveryFrame().Subscribe([this] { RefreshPlayerPosition(); }));
    _subscriptions.Add(_screen->CloseButton().Clicked().Subscribe([this] { Close(); }));
    RecallReports();
    BuildCharts();
    Close();
    _subscriptions.Add(RxHelpers::WhereSelect(
        GameState().IsSceneTransitionActive, [this] { SetChartArtHidden(true); }, true));
}

void ChartPresenter::Dispose() {
    _subscriptions.Dispose();
    if (_screen && GameState().IsChartOpen) Close();
    _backActionReturn.Dispose();
    _previousBackAction = nullptr;
    // The scenes' records serve the next captain too.
    for (; !_changedStates.empty(); _changedStates.pop_back()) {
        const ChangedState& changed = _changedStates.back();
        if (changed.Scene) changed.Scene->ChartMarkers[changed.Index].StateCode = changed.Before;
    }
    _sheets.clear();
    _knownRecords.clear();
    _thingMarkers.clear();
    _isArtHidden = _revealsMarkers = _wasScreenOpen = false;
    if (_screen) _screen->Release();
}

void ChartPresenter::Toggle() {
    if (!_screen || !ChartGate().IsOpen(GameState())) return;
    _buttons->ShowBadge(0);
    GameState().IsChartOpen ? Close() : Open();
}

void ChartPresenter::Open() {
    _selectionBeforeOpen = UiSelection::GetSelected();
    _backActionReturn.Dispose();
    // Still set when the chart was closed in this very frame.
    if (!_previousBackAction) _previousBackAction = _devices->BackAction;
    _devices->ForgetSelection();
    if (_tooltips->IsTooltipShown()) _tooltips->DismissTooltip();
    _wasScreenOpen = GameState().IsScreenOpen;
    if (!_wasScreenOpen) GameState().IsScreenOpen.Set(true);
    GameState().IsChartOpen.Set(true);
    _devices->ClearSelection();
    _devices->BackAction = [this] {
        if (GameState().IsChartOpen) Close();
    };

    AskJournal();
    BuildCharts();
    DropStaleThingMarkers();
    for (const Ref<ChartMarkerView>& marker : CellMarkers()) marker->Refresh();
    for (const ThingMarker& known : _thingMarkers) known.Marker->Refresh();
    _screen->Open([this](int32_t index) { ShowRegion(index); });
    ShowOwnRegion();
    _screen->View().ResetZoom();
    ShowNews();
}

void ChartPresenter::ShowOwnRegion() {
    RefreshPlayerPosition();
    _currentRegionIndex = FindRegionIndexAt(_screen->VesselPosition());
    if (_currentRegionIndex >= 0) return _screen->ChooseRegion(_currentRegionIndex);
    // A vessel at the very edge still sees the sheet that it has sailed off.
    const auto current = std::ranges::find(Charts(), _characters->Current()->ChartSet->CurrentRegionKey,
                                           [](const Shared<RegionChart>& chart) { return chart->Key; });
    _screen->ChooseRegion(CurrentSheet() ? static_cast<int32_t>(current - Charts().begin()) : 0);
}

void ChartPresenter::AskJournal() {
    const Shared<CharacterEquipmentModel> captain = _characters->Current();
    for (const Shared<CharacterQuality>& held : captain->Qualities) {
        const Quality& story = *held->Quality;
        const int32_t step = held->EffectiveAmount();
        if (story.Category == Categories::Journal && step > 0 && !_words->IsFinishedEntry(story, step))
            _words->PostProcess(story.FindLevelText(step), &*captain);
    }
}

void ChartPresenter::ShowNews() {
    const Sheet* const sheet = CurrentSheet();
    if (!sheet) return;
    const auto show = [this](const Ref<ChartMarkerView>& marker) {
        _screen->View().ZoomOutTo(marker->GetTransform().WorldPosition().XY());
    };
    for (const DrawnCell& drawn : sheet->Cells) {
        for (const auto& [index, marker] : drawn.Markers) {
            const Shared<ChartCellRef> place = drawn.Entry->FindRef(drawn.Scene->ChartMarkers[index].Target);
            if (marker && place && std::exchange(place->IsNews, false)) show(marker);
        }
    }
    for (ThingMarker& known : _thingMarkers) {
        if (std::exchange(known.IsNews, false)) show(known.Marker);
    }
}

void ChartPresenter::Close() {
    _screen->Close();
    _screen->View().SaveZoom();
    GameState().IsChartOpen.Set(false);
    if (!_wasScreenOpen) GameState().EndScreen();
    GiveBackInput();
}

void ChartPresenter::GiveBackInput() {
    _screens->GiveBackSelection(std::exchange(_selectionBeforeOpen, nullptr));
    if (!_devices->HasSelection()) _devices->ClearSelection();
    if (!_previousBackAction) return;
    // Not at once: the press that closed the chart would close what lies behind it too.
    _backActionReturn = AfterFrames(1).Subscribe(
        [this] { _devices->BackAction = std::exchange(_previousBackAction, nullptr); });
}

void ChartPresenter::OnInputAction(int32_t action) {
    if (action == ActionId::Chart) return Toggle();
    if (!GameState().IsChartOpen) return;
    switch (action) {
        case ActionId::Pause:
            // Escape, also as the first key after a gamepad.
            if (Controls::LastUsedDevice() != DeviceKind::Gamepad) Toggle();
            return;
        case ActionId::Back:
            return Toggle();
        case ActionId::Interact:
            return _screen->ToggleFullScreen();
        case ActionId::SecondChoice:
            return _screen->View().ZoomIn();
        case ActionId::ThirdChoice:
            return _screen->View().ZoomOut();
        case ActionId::PreviousTab:
        case ActionId::NextTab:
            return _screen->StepRegionsAtOnce(action == ActionId::NextTab);
    }
}

void ChartPresenter::ShowRegion(int32_t index) {
    const Sheet* const sheet = FindSheet(Charts()[static_cast<size_t>(index)]);
    if (!sheet) return;
    std::optional<Vec2F> focus;
    if (index == _currentRegionIndex) focus = _screen->VesselPosition();
    std::vector<Ref<ChartMarkerView>> markers = CellMarkers(*sheet);
    std::erase_if(markers, [](const Ref<ChartMarkerView>& marker) { return !marker->HasTooltip(); });
    _screen->View().FrameRegion(sheet->Label->GetTransform().Position.XY(),
                                static_cast<float>(sheet->Region->Radius) * Scale, focus, std::move(markers));
}

int32_t ChartPresenter::FindRegionIndexAt(Vec2F point) const {
    for (size_t i = 0; i < Charts().Count(); ++i) {
        const Sheet* const sheet = FindSheet(Charts()[i]);
        if (!sheet) continue;
        const float distance = Distance(sheet->Label->GetTransform().Position.XY(), point);
        if (static_cast<float>(sheet->Region->Radius) * Scale > distance) return static_cast<int32_t>(i);
    }
    return -1;
}

const ChartPresenter::Sheet* ChartPresenter::FindSheet(const Shared<RegionChart>& chart) const {
    const auto found =
        std::ranges::find_if(_sheets, [&](const Sheet& sheet) { return &*sheet.Chart == &*chart; });
    return found == _sheets.end() ? nullptr : &*found;
}

const ChartPresenter::Sheet* ChartPresenter::CurrentSheet() const {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    const Shared<RegionChart> chart = character ? character->ChartSet->FindChart() : nullptr;
    return chart ? FindSheet(chart) : nullptr;
}

bool ChartPresenter::RefreshPlayerPosition() {
    const Ref<Transform> vessel = _vessels->VesselTransform();
    if (!vessel) return false;
    if (const Sheet* const sheet = CurrentSheet()) {
        const Vec2F place = WorldToChartOffset(*sheet->Region, vessel->WorldPosition().XY());
        sheet->Label->PaintAt(place);
        _screen->PlaceVessel(place * Scale, vessel->WorldAngle());
    }
    return true;
}

void ChartPresenter::RepaintFog() {
    for (const Sheet& sheet : _sheets) sheet.Label->Paint();
}

void ChartPresenter::SetChartArtHidden(bool isHidden) {
    _isArtHidden = isHidden;
    for (const Sheet& sheet : _sheets) sheet.Label->ShowLabels(isHidden, artFadeTime);
}

void ChartPresenter::DeselectOthers(const ChartMarkerView& marker) const {
    for (const Ref<ChartMarkerView>& other : CellMarkers()) {
        if (!(other == &marker)) other->HideTooltip();
    }
}

void ChartPresenter::HideAllMarkerTooltips() const {
    for (const Ref<ChartMarkerView>& marker : CellMarkers()) marker->HideTooltip();
}

}  // namespace vaylorn
