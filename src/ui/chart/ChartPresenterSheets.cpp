#include "engine/objects/World.h"
#include "ui/chart/ChartPresenter.h"
#include "ui/chart/TextureSpriteView.h"
#include "world/things/ChartRecords.h"

namespace vaylorn {

namespace {

/// By the kinds of the regions: so far apart that no two are ever in view together.
constexpr Vec2F sheetPlaces[] = {{0, 0}, {100000, -100000}, {-100000, -100000}, {0, 100000}};
/// In regions of this kind a mark says nothing before the vessel has been there.
constexpr int32_t unsurveyedKind = RegionKind::Shallows;

constexpr float outlineWidth = 30;
constexpr float ringWidth = 10;
constexpr int32_t outlineOrder = 5;
/// The central cell lies below its neighbours.
constexpr int32_t centreOrder = -1;

SpriteRenderer& Place(TextureSpriteView& picture, const std::string& name, Vec2F position, float angle) {
    picture.Object().Name = name;
    Transform& place = picture.GetTransform();
    place.Position = position * ChartPresenter::Scale;
    place.Angle = angle;
    place.Scale = {ChartPresenter::Scale, ChartPresenter::Scale, 1};
    return *picture.Renderer;
}

}  // namespace

Vec2F ChartPresenter::GetLayoutOffset(const RegionData& region) {
    return region.Kind >= 0 && region.Kind < std::ssize(sheetPlaces) ? sheetPlaces[region.Kind] : Vec2F();
}

Vec2F ChartPresenter::WorldToChartOffset(const RegionData& region, Vec2F position) {
    return position - region.Centre + GetLayoutOffset(region);
}

void ChartPresenter::BuildCharts() {
    for (const Shared<RegionChart>& chart : Charts()) BuildChart(chart);
}

void ChartPresenter::BuildChart(const Shared<RegionChart>& chart) {
    const Ref<RegionData> region = _regions->GetRegionData(*chart);
    if (!region || !region->IsShown) return;
    if (!FindSheet(chart)) _sheets.push_back(CreateSheet(chart, *region));
    Sheet& sheet = _sheets[static_cast<size_t>(FindSheet(chart) - _sheets.data())];
    DrawCells(sheet);
    for (DrawnCell& drawn : sheet.Cells) CreateMarkersForCell(drawn, sheet);
}

ChartPresenter::Sheet ChartPresenter::CreateSheet(const Shared<RegionChart>& chart,
                                                  RegionData& region) const {
    ChartFogTexture& label =
        World::Get().Instantiate(Assets::Load<ChartFogTexture>("prefabs/chart/Sheet"), _screen->ChartRoot());
    label.Object().Name = region.Key;
    label.Setup(chart, region, Scale, Configuration().DebugMode);
    label.GetTransform().Position = GetLayoutOffset(region) * Scale;
    DrawCircle(label.GetTransform(), static_cast<float>(region.Radius), true);
    const std::span<const ChartRing> rings = ChartRingTables::GetTable(chart->Kind);
    for (size_t i = 1; i < rings.size(); ++i) DrawCircle(label.ContentRoot(), rings[i].Radius, false);
    for (const ChartInset& inset : region.ChartInsets) {
        TextureSpriteView& picture = TextureSpriteView::Spawn(label.ContentRoot());
        picture.ShowInset(region.ChartTexture, inset);
        Place(picture, region.Key, {}, 0).SortingOrder = centreOrder;
    }
    return {chart, region, label, {}};
}

void ChartPresenter::DrawCircle(Transform& parent, float radius, bool isOutline) const {
    LineRenderer& line = _screen->CreateLine(isOutline);
    line.GetTransform().SetParent(parent, false);
    line.SetCircle(radius * Scale);
    line.Width = isOutline ? outlineWidth : ringWidth;
    if (isOutline) line.SortingOrder = outlineOrder;
}

void ChartPresenter::DrawCells(Sheet& sheet) const {
    const auto holds = [](const ChartCell& cell, const DrawnCell& drawn) {
        return cell.Entry && &*cell.Entry == &*drawn.Entry;
    };
    // Cells that nobody has visited may have been dealt other scenes since.
    std::erase_if(sheet.Cells, [&](const DrawnCell& drawn) {
        if (drawn.Entry->Cell && holds(*drawn.Entry->Cell, drawn)) return false;
        World::Get().Destroy(drawn.Root->Object());
        return true;
    });
    for (const Shared<ChartCell>& cell : sheet.Chart->GetAllCells()) {
        if (std::ranges::any_of(sheet.Cells, [&](const DrawnCell& drawn) { return holds(*cell, drawn); }))
            continue;
        const Ref<SceneData> scene = cell->Entry ? _regions->GetSceneData(cell->Entry) : nullptr;
        if (!scene) continue;
        Transform& root = World::Get().Create(scene->Key, sheet.Label->ContentRoot()).GetTransform();
        sheet.Cells.push_back({cell->Entry, scene, root, {}});
        CreateCellPicture(sheet.Cells.back(), *cell);
    }
}

void ChartPresenter::CreateCellPicture(const DrawnCell& drawn, const ChartCell& cell) const {
    const SceneData& scene = *drawn.Scene;
    const float angle = cell.GetCentreAngle();
    const auto spawn = [&](Vec2F offset) -> TextureSpriteView& {
        TextureSpriteView& picture = TextureSpriteView::Spawn(*drawn.Root);
        SpriteRenderer& renderer = Place(picture, scene.Key, drawn.Entry->LocalPosition + offset, angle);
        if (_isArtHidden) renderer.Overrides.Colours[SurfaceValues::Tint].A = 0;
        if (cell.Address == ChartCellAddress()) renderer.SortingOrder = centreOrder;
        return picture;
    };
    for (const ChartInset& inset : scene.ChartInsets) spawn({}).ShowInset(scene.ChartTexture, inset);
    if (!scene.ChartInsets.empty()) return;
    const float outerEdge = ChartRingTables::GetRingRadius(cell.Chart->Kind, cell.Address.Ring);
    spawn(Vec2F{0, outerEdge}.Rotated(angle)).ShowTexture(scene);
}

void ChartPresenter::CreateMarkersForCell(DrawnCell& drawn, const Sheet& sheet) {
    for (size_t i = 0; i < drawn.Scene->ChartMarkers.size(); ++i) {
        const ChartMarker& record = drawn.Scene->ChartMarkers[i];
        const auto isSamePlace = [&](const ChartMarker& known) { return known.Target == record.Target; };
        const Shared<ChartCellRef> place = drawn.Entry->FindRef(record.Target);
        // Who tells of a harbour doesn't tell of its roads.
        const bool isTold = place && place->IsReported && record.StateCode != MarkState::Roads;
        if (!place || !(place->Flag || isTold)) continue;
        if (!drawn.Markers.try_emplace(i).second || record.StateCode == MarkState::NeverShown) continue;
        if (place->Flag) std::erase_if(_knownRecords, isSamePlace);
        const Vec2F inWorld = ChartGeometry::MarkerWorldPosition(*sheet.Region, *drawn.Entry->Cell, record);
        ChartMarkerView& marker = CreateMarker(*drawn.Root, inWorld - sheet.Region->Centre);
        marker.Setup(place, record, _screen->View(), *this, _revealsMarkers,
                     sheet.Chart->Kind == unsurveyedKind);
        drawn.Markers[i] = marker;
    }
}

ChartMarkerView& ChartPresenter::CreateMarker(Transform& parent, Vec2F position) const {
    ChartMarkerView& marker =
        World::Get().Instantiate(Assets::Load<ChartMarkerView>("prefabs/chart/Mark"), parent);
    marker.GetTransform().Position = position * Scale;
    return marker;
}

std::vector<Ref<ChartMarkerView>> ChartPresenter::CellMarkers(const Sheet& sheet) const {
    std::vector<Ref<ChartMarkerView>> markers;
    for (const DrawnCell& drawn : sheet.Cells) {
        for (const auto& [index, marker] : drawn.Markers) {
            if (marker) markers.push_back(marker);
        }
    }
    return markers;
}

std::vector<Ref<ChartMarkerView>> ChartPresenter::CellMarkers() const {
    std::vector<Ref<ChartMarkerView>> markers;
    for (const Sheet& sheet : _sheets) std::ranges::copy(CellMarkers(sheet), std::back_inserter(markers));
    return markers;
}

void ChartPresenter::ForEachRecord(const std::function<void(ChartCell&, SceneData&, size_t)>& visit) const {
    if (!_characters->Current()) return;
    for (const Shared<RegionChart>& chart : Charts()) {
        for (const Shared<ChartCell>& cell : chart->GetAllCells()) {
            const Ref<SceneData> scene = cell->Entry ? _regions->GetSceneData(cell->Entry) : nullptr;
            for (size_t i = 0; scene && i < scene->ChartMarkers.size(); ++i) visit(*cell, *scene, i);
        }
    }
}

void ChartPresenter::AddKnownRecords(const std::vector<ChartMarker>& records, bool isSpecial) {
    _revealsMarkers = isSpecial;
    _knownRecords.insert(_knownRecords.end(), records.begin(), records.end());
    for (const ChartMarker& record : records) {
        // The gates of several regions lead to the same place: the one in these waters is meant.
        Ref<ChartCell> meant;
        ForEachRecord([&](ChartCell& cell, const SceneData& scene, size_t index) {
            if (scene.ChartMarkers[index].Target != record.Target) return;
            if (!meant || cell.Chart->Key == _characters->Current()->ChartSet->CurrentRegionKey) meant = cell;
        });
        if (meant) meant->Report(record.Target);
    }
}

void ChartPresenter::RecallReports() {
    ForEachRecord([this](const ChartCell& cell, const SceneData& scene, size_t index) {
        const ChartMarker& marker = scene.ChartMarkers[index];
        const Shared<ChartCellRef> place = cell.Entry->FindRef(marker.Target);
        // Whoever was there since isn't looking for it.
        if (!place || !place->IsReported || place->Flag) return;
        place->IsNews = true;
        _knownRecords.push_back(marker);
    });
}

void ChartPresenter::AddWorldObjectMarkers(const std::vector<Ref<InteractableBase>>& objects, int32_t maximum,
                                           bool isSpecial) {
    const Sheet* const sheet = CurrentSheet();
    if (!sheet) return;
    for (const Ref<InteractableBase>& thing : objects) {
        if (maximum <= 0) return;
        if (!thing || thing->StateCode == MarkState::NeverShown || GetWorldObjectMarker(thing)) continue;
        const ChartMarker record = ChartMarkerOf(*thing);
        const auto place = MakeShared<ChartCellRef>(record);
        place->Flag = thing->Discovered;
        ChartMarkerView& marker =
            CreateMarker(sheet->Label->ContentRoot(), record.Position - sheet->Region->Centre);
        marker.Setup(place, record, _screen->View(), *this, isSpecial, sheet->Region->Kind == unsurveyedKind);
        // Whoever has reached it needn't be told where it is.
        _thingMarkers.push_back({thing, marker, !thing->Discovered});
        --maximum;
    }
}

Ref<ChartMarkerView> ChartPresenter::GetWorldObjectMarker(const Ref<InteractableBase>& object) const {
    const auto found =
        std::ranges::find_if(_thingMarkers, [&](const auto& known) { return known.Thing == object; });
    return found == _thingMarkers.end() ? nullptr : found->Marker;
}

void ChartPresenter::RemoveWorldObjectMarker(const Ref<InteractableBase>& object) {
    const Ref<ChartMarkerView> marker = GetWorldObjectMarker(object);
    if (!marker) return;
    if (object) object->Charted = false;
    std::erase_if(_thingMarkers, [&](const ThingMarker& known) { return known.Marker == marker; });
    World::Get().Destroy(marker->Object());
}

void ChartPresenter::DropStaleThingMarkers() {
    const Sheet* const sheet = CurrentSheet();
    const std::vector<Ref<ChartMarkerView>> lasting = sheet ? CellMarkers(*sheet) : decltype(lasting)();
    std::erase_if(_thingMarkers, [&](const ThingMarker& known) {
        const auto isSamePlace = [&](const Ref<ChartMarkerView>& marker) {
            return marker->Entry().Target == known.Thing->LocationKey;
        };
        if (known.Thing && std::ranges::none_of(lasting, isSamePlace)) return false;
        World::Get().Destroy(known.Marker->Object());
        return true;
    });
}

void ChartPresenter::SetMarkerState(const Ref<InteractableBase>& object, int32_t state) {
    object->StateCode = state;
    if (const Ref<ChartMarkerView> own = GetWorldObjectMarker(object)) own->SetState(state);
    // The roads go by the key of their harbour, and a vessel that leaves it looks for them by their state.
    const auto isMeant = [&](const ChartMarker& record) {
        return record.Target == object->LocationKey && record.StateCode != MarkState::Roads;
    };
    ForEachRecord([&](ChartCell&, SceneData& scene, size_t index) {
        ChartMarker& record = scene.ChartMarkers[index];
        if (!isMeant(record) || record.StateCode == state) return;
        _changedStates.push_back({scene, index, std::exchange(record.StateCode, state)});
    });
    for (const Ref<ChartMarkerView>& marker : CellMarkers()) {
        if (isMeant(marker->Entry())) marker->SetState(state);
    }
}

}  // namespace vaylorn
