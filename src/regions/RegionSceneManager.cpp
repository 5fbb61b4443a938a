#include "regions/RegionSceneManager.h"

#include "chart/IRegionDataLookup.h"
#include "engine/time/Timers.h"
#include "ui/CreateView.h"
#include "world/things/SceneMarker.h"

namespace vaylorn {

namespace {

constexpr float firstFade = 0.5f, filmFade = 2;
constexpr int32_t usualSound = 0, dimmedSound = 1;

Ref<SceneMarker> ContentOf(const ChartCell& cell) {
    return cell.Entry ? cell.Entry->SpawnedContent : nullptr;
}

}  // namespace

// Cells.

void RegionSceneManager::AddVisibleCell(ChartCell& cell, const Ref<Transform>& reference) {
    const Ref<SceneMarker> marker = ContentOf(cell);
    if (!marker) return;
    CellChange& change = _changes[cell];
    change.Hiding.Stop();
    if (!marker->Object().IsActiveSelf()) {
        marker->Object().SetActive(true);
    } else if (marker->StartActivator) {
        marker->StartActivator->Activate();
    }
    for (const Ref<GameObject>& object : marker->RevealObjects) {
        if (!object || object->IsActiveSelf()) continue;
        const float delay = RevealDelay(*object, marker->RevealDistance, reference);
        change.Reveals.Add(After(delay).Subscribe([object] {
            if (object) object->SetActive(true);
        }));
    }
    if (std::ranges::find(_activeCells, cell.Address) == _activeCells.end())
        _activeCells.push_back(cell.Address);
}

float RegionSceneManager::RevealDelay(const GameObject& object, float speed,
                                      const Ref<Transform>& reference) {
    if (!reference) return _random.Value();
    // Objects that all stand at one place.
    if (speed <= 0) return 0;
    return Distance(object.GetTransform().WorldPosition(), reference->WorldPosition()) / speed;
}

void RegionSceneManager::RemoveVisibleCell(ChartCell& cell) {
    const Ref<SceneMarker> marker = ContentOf(cell);
    // Without its scene it stays on the list, and is asked for again.
    if (!marker) return;
    CellChange& change = _changes[cell];
    change.Reveals.Dispose();
    if (change.Hiding.IsRunning()) return;
    change.Hiding = RunRoutine(HideCell(*this, marker, cell.Address), this, "hiding a cell");
}

Routine RegionSceneManager::HideCell(Ref<RegionSceneManager> manager, Ref<SceneMarker> marker,
                                     ChartCellAddress address) {
    marker->Object().SetActive(false);
    const std::vector<Ref<GameObject>> objects = marker->RevealObjects;
    for (const Ref<GameObject>& object : objects) {
        if (!object) continue;
        object->SetActive(false);
        co_yield NextFrame();
    }
    manager->RemoveVisibleAddress(address);
}

void RegionSceneManager::ForgetCells() {
    for (auto& [cell, change] : _changes) change.Hiding.Stop();
    _changes.clear();
    _activeCells.clear();
}

// Regions.

void RegionSceneManager::ChangeRegion(const Shared<RegionChart>& target, std::function<void()> onSwitching,
                                      std::function<void()> onClosed, bool includeSecondaryScene) {
    if (_isOpen) return;
    DualBannerView& view = CreateView<DualBannerView>(_mainView.ScreenRoot());
    VideoPanelView& progress = CreateView<VideoPanelView>(view.Container());
    progress.Setup();
    _loadingView = view;
    _progressView = progress;
    _isOpen = true;
    _targetChart = target;
    _onSwitching = std::move(onSwitching);
    _onClosed = std::move(onClosed);
    _includesSecondaryScene = includeSecondaryScene;
    _sounds.TransitionToSnapshot(dimmedSound);
    StaggeredActivator::ActivationDone = true;
    Log::Info("on the way to region " + target->Key);
    view.Show([this] { SwitchRegion(); });
}

void RegionSceneManager::SwitchRegion() {
    if (_targetChart == _currentChart) return Close(false);
    // A world begins behind a black screen, a journey in the open.
    if (!_currentChart) _mainView.FadeIn(firstFade, {});
    // Whatever goes wrong from here on, the view must close again.
    if (_onSwitching) Guarded("leaving a region", _onSwitching);
    if (_currentChart) LeaveRegion();
    _currentChart = _targetChart;
    _state.IsRegionLoading.SetAndNotify(true);
    _content.Load(RequestsFor(*_currentChart), [this](float progress) { OnLoadProgress(progress); });
}

void RegionSceneManager::LeaveRegion() {
    _agents.DespawnFarAway();
    for (const Shared<ChartCell>& cell : _currentChart->GetAllCells()) {
        if (const Ref<SceneMarker> marker = ContentOf(*cell)) marker->Dismiss();
    }
    if (const Ref<RegionData> region = _regions.GetRegionData(*_currentChart))
        World::Get().UnloadScene(region->MainSceneName);
    UnloadSecondaryScene();
    _locations.Clear();
    ForgetCells();
}

void RegionSceneManager::UnloadSecondaryScene() {
    const Ref<RegionData> region = _currentChart ? _regions.GetRegionData(*_currentChart) : nullptr;
    if (region) World::Get().UnloadScene(region->SecondarySceneName);
}

RegionSceneManager::Requests RegionSceneManager::RequestsFor(const RegionChart& chart) {
    const Ref<RegionData> region = _regions.GetRegionData(chart);
    if (!region) return {};
    Requests requests;
    const auto addRegionScene = [&](const std::string& name) {
        if (!IsBlank(name)) requests.push_back({nullptr, name, region->Centre});
    };
    addRegionScene(region->MainSceneName);
    if (_includesSecondaryScene) addRegionScene(region->SecondarySceneName);
    for (const Shared<ChartCell>& cell : chart.GetAllCells()) {
        if (!cell->Entry) continue;
        _activeCells.push_back(cell->Address);
        const Ref<SceneData> data = _regions.GetSceneData(cell->Entry);
        if (!data) continue;
        if (IsBlank(data->SceneName)) {
            Log::Error(data->Path() + " has no SceneName, so the place is left out");
            continue;
        }
        requests.push_back({.Owner = *cell->Entry,
                            .SceneName = data->SceneName,
                            .Position = region->Centre + cell->Entry->LocalPosition,
                            .Rotation = cell->GetCentreAngle()});
    }
    return requests;
}

void RegionSceneManager::OnLoadProgress(float progress) {
    if (progress < 1) return;
    const bool isNewGame = _state.IsPrologue && !_state.IsStartingFromTitle;
    if (!isNewGame) return Close(false);
    _progressView->Play([this, view = _loadingView] {
        _mainView.FadeOut(filmFade, [this, view] {
            // Whoever has left for the title in the meantime mustn't find it black.
            view ? Close(true) : _mainView.FadeIn(firstFade, {});
        });
    });
}

void RegionSceneManager::Close(bool isCovered) {
    if (!std::exchange(_isOpen, false)) return;
    if (isCovered || !_state.IsScreenOpen) _sounds.TransitionToSnapshot(usualSound);
    const auto release = [view = _loadingView] {
        if (view) view->Close();
    };
    isCovered ? _loadingView->HideAlternate(release) : _loadingView->Hide(release);
    if (const std::function<void()> closed = std::exchange(_onClosed, {}))
        Guarded("entering a region", closed);
    _state.IsRegionLoading.SetAndNotify(false);
    _state.RegionLoadedEvent.Send();
}

void RegionSceneManager::Reset() {
    _content.Abandon();
    if (std::exchange(_isOpen, false) && _loadingView) _loadingView->Close();
    _onSwitching = _onClosed = {};
    _currentChart = _targetChart = nullptr;
    ForgetCells();
    _state.IsRegionLoading.Set(false);
}

}  // namespace vaylorn
