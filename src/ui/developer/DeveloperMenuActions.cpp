#include "chart/RegionData.h"
#include "engine/physics/RigidBody.h"
#include "narrative/text/Sentence.h"
#include "presentation/runtime/HierarchyCleanup.h"
#include "state/Gate.h"
#include "ui/developer/DeveloperMenuPresenter.h"
#include "ui/developer/DeveloperMenuView.h"
#include "ui/developer/DeveloperTexts.h"

namespace vaylorn {

namespace {

constexpr int32_t highestLevel = std::numeric_limits<int32_t>::max();

// The buttons of the two panels.
enum QualityButton : size_t { SetLevelButton, MaximumButton };
enum AmountButton : size_t { SetAmountButton, AddButton, SubtractButton };

/// The vessel is in somebody else's hands.
const Gate& TravelGate() {
    static const Gate gate = {&IGameState::IsVesselDocked, &IGameState::IsVesselObjectAttached,
                              &IGameState::IsRegionLoading, &IGameState::IsSceneTransitionActive};
    return gate;
}

std::string NameOf(const Quality& quality) { return quality.Name.value_or(std::to_string(quality.Id)); }

/// A port's own marker may stand on land; where vessels leave it there is water.
const ChartMarker& RoadsOf(const ChartMarker& port, const SceneData& scene) {
    const auto roads = std::ranges::find_if(scene.ChartMarkers, [&](const ChartMarker& marker) {
        return marker.StateCode == MarkState::Roads && marker.Target == port.Target;
    });
    return roads == scene.ChartMarkers.end() ? port : *roads;
}

}  // namespace

// Qualities.

void DeveloperMenuPresenter::RebuildQualityList() {
    const DeveloperTexts& texts = DeveloperTexts::Get();
    const CharacterEquipmentModel& character = *_characters.Current();
    HierarchyCleanup::DestroyChildObjects(*_view->QualityList);
    HierarchyCleanup::DestroyChildObjects(*_view->SpecialList);
    std::vector<Shared<CharacterQuality>> specials;
    for (const Shared<CharacterQuality>& held : character.Qualities) {
        if (held->Quality->Id == SpecialQualityId) {
            specials.push_back(held);
        } else {
            AddQualityEntry(*_view->QualityList, held->Quality,
                            Sentence(texts.QualityEntry, {NameOf(*held->Quality), held->Amount}));
        }
    }
    std::ranges::stable_sort(specials, {}, [](const auto& held) { return NameOf(*held->Quality); });
    for (const Shared<CharacterQuality>& held : specials) {
        AddQualityEntry(*_view->SpecialList, held->Quality, Sentence(texts.SpecialEntry, {held->Amount}));
    }
    _view->ShowCurrentValue(character.GetLevelByKey(IKnownQualities::MoneyId));
    _view->SetStats(character.GetLevelByKey(IKnownQualities::HullId),
                    character.GetLevelByKey(IKnownQualities::FuelId),
                    character.GetLevelByKey(IKnownQualities::SuppliesId));
    _view->SetLevel(character.GetLevelByKey(IKnownQualities::RankId));
}

void DeveloperMenuPresenter::OfferQualities() {
    const List<Shared<Quality>> all = _qualities.GetAll();
    std::vector<std::string> names;
    for (const Shared<Quality>& quality : all) names.push_back(NameOf(*quality));
    _view->Search->SetCandidates(std::move(names), [this, all](size_t index) {
        AddQualityEntry(_view->Search->Content(), all[index], NameOf(*all[index]));
    });
}

void DeveloperMenuPresenter::AddQualityEntry(Transform& list, const Shared<Quality>& quality,
                                             std::string_view label) {
    _view->AddEntry(list, NameOf(*quality), label, [this, quality] {
        SelectQuality(quality);
        _view->Search->Pick(NameOf(*quality));
    });
}

void DeveloperMenuPresenter::SelectQuality(const Shared<Quality>& quality) {
    _chosen = quality;
    NumberCommandView& panel = *_view->QualityPanel;
    panel.ShowAndClear(NameOf(*quality));
    panel.Bind(SetLevelButton, [this, quality, &panel] {
        if (const std::optional<int32_t> level = panel.Value()) SetQuality(quality, *level);
    });
    panel.Bind(MaximumButton, [this, quality] {
        quality->ResolveMaxLevel(*_characters.Current());
        SetQuality(quality, quality->MaxLevel.value_or(highestLevel));
    });
}

void DeveloperMenuPresenter::ApplyChosenItem() {
    if (_chosen) ChangeQuality(_chosen, 1);
}

void DeveloperMenuPresenter::WireAmountPanel(const Shared<Quality>& quality) {
    NumberEntryView& panel = *_view->AmountPanel;
    const auto wire = [&](AmountButton button, auto action) {
        panel.Clicks(button).AddListener([this, quality, action, &panel] {
            if (const std::optional<int32_t> amount = panel.Value()) (this->*action)(quality, *amount);
        });
    };
    wire(SetAmountButton, &DeveloperMenuPresenter::SetQuality);
    wire(AddButton, &DeveloperMenuPresenter::ChangeQuality);
    wire(SubtractButton, &DeveloperMenuPresenter::SubtractQuality);
}

void DeveloperMenuPresenter::SetQuality(const Shared<Quality>& quality, int32_t level) {
    _characters.Current()->SetQualityValue(quality, level);
    RebuildQualityList();
}

void DeveloperMenuPresenter::ChangeQuality(const Shared<Quality>& quality, int32_t amount) {
    _characters.Current()->ChangeQuality(quality, amount);
    RebuildQualityList();
}

void DeveloperMenuPresenter::SubtractQuality(const Shared<Quality>& quality, int32_t amount) {
    // The lowest number has no opposite.
    ChangeQuality(quality, -std::max(amount, -highestLevel));
}

// Charts.

void DeveloperMenuPresenter::RevealChart() {
    for (const Shared<RegionChart>& chart : _characters.Current()->ChartSet->Charts) {
        for (int32_t& isFogged : chart->FogCells) isFogged = false;
        for (const Shared<ChartCell>& cell : chart->GetAllCells()) {
            if (!cell->Entry) continue;
            for (const Shared<ChartCellRef>& object : cell->Entry->CellRefs) object->Flag = true;
        }
    }
    _chart.RepaintFog();
}

Routine DeveloperMenuPresenter::VisitChartCells() {
    const Shared<ChartRingData> charts = _characters.Current()->ChartSet;
    const Shared<RegionChart> chart = charts->FindChart();
    const std::vector<Shared<ChartCell>> cells = chart->GetAllCells();
    for (const Shared<ChartCell>& cell : cells) {
        if (cell->Address == charts->CurrentCell) continue;
        _travel.AssignEntry(*cell);
        while (_loader.IsLoading()) co_yield NextFrame();
    }
    if (IsOpen()) BuildRegionList();
}

void DeveloperMenuPresenter::BuildRegionList() {
    Transform& list = *_view->RegionList;
    HierarchyCleanup::DestroyChildObjects(list);
    const bool canTravel = _vessels.VesselTransform() && TravelGate().IsOpen(GameState());
    for (const Shared<RegionChart>& chart : _characters.Current()->ChartSet->Charts) {
        const Ref<RegionData> region = _regions.GetRegionData(*chart);
        if (!region) continue;
        const std::string heading = Sentence(DeveloperTexts::Get().Region, {region->Title});
        _view->AddEntry(list, heading, heading);
        for (const Shared<ChartCell>& cell : chart->GetAllCells()) {
            const Ref<SceneData> scene = cell->Entry ? _regions.GetSceneData(cell->Entry) : nullptr;
            if (!scene) continue;
            for (const ChartMarker& marker : scene->ChartMarkers) {
                if (marker.Kind != ChartMarkerKind::Port) continue;
                const Vec2F position =
                    ChartGeometry::MarkerWorldPosition(*region, *cell, RoadsOf(marker, *scene));
                const std::function<void()> travel = [=, this] { TravelTo(chart, cell, position); };
                _view->AddEntry(list, marker.Name, marker.Name, canTravel ? travel : nullptr);
            }
        }
    }
    ShowCell();
}

void DeveloperMenuPresenter::ShowCell() {
    const ChartRingData& charts = *_characters.Current()->ChartSet;
    const Shared<RegionChart> chart = charts.FindChart();
    const Shared<ChartCell> cell = chart ? chart->FindCell(charts.CurrentCell) : nullptr;
    if (!cell) return;
    const Ref<SceneData> scene = cell->Entry ? _regions.GetSceneData(cell->Entry) : nullptr;
    ReadoutPanelView& readout = *_view->Readout;
    readout.ShowEntry(cell->Address.Ring, cell->Address.Sector,
                      scene ? std::optional(NumberedName{scene->Key, scene->RingIndex}) : std::nullopt);

    const std::vector<Shared<ChartCell>> cells = chart->GetAllCells();
    const auto visited = std::ranges::count_if(cells, [](const auto& one) { return one->Visited; });
    readout.ShowCounts(static_cast<int32_t>(visited), static_cast<int32_t>(std::ssize(cells) - visited));

    std::vector<NumberedName> sights;
    for (const ChartMarker& marker : scene ? scene->NamedMarkers() : std::vector<ChartMarker>()) {
        sights.push_back({marker.Name, marker.EntityId});
    }
    readout.ShowList(sights);
}

void DeveloperMenuPresenter::TravelTo(const Shared<RegionChart>& chart, const Shared<ChartCell>& cell,
                                      Vec2F position) {
    const Shared<ChartRingData> charts = _characters.Current()->ChartSet;
    const auto arrive = [this, cell, position] {
        _cells.EnterCell(*cell);
        _characters.ApplyChartRegionFlags();
        Transform& vessel = *_vessels.VesselTransform();
        vessel.SetWorldPosition(position);
        RigidBody& body = *vessel.Get<RigidBody>();
        body.Velocity = Vec2F::Zero;
        body.AngularVelocity = 0;
    };
    Close();
    // Not before the old region goes, which would see a vessel far outside of it.
    chart->Key == charts->CurrentRegionKey ? arrive() : _travel.ChangeRegion(chart, arrive, {}, false);
}

}  // namespace vaylorn
