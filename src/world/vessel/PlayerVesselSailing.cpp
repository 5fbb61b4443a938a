#include "chart/IGameConfiguration.h"
#include "chart/libraries/FixedIdTables.h"
#include "state/Gate.h"
#include "world/things/docks/DockPoint.h"
#include "world/vessel/PlayerVesselSystems.h"
#include "world/vessel/VesselTexts.h"

namespace vaylorn {

namespace {

const Gate eventGate = {&IGameState::IsPaused, &IGameState::IsRegionLoading, &IGameState::IsVesselDocked,
                        &IGameState::IsVesselObjectAttached};

}  // namespace

Ref<RegionData> PlayerVesselSystems::CurrentRegion() const {
    const auto character = Character();
    const Shared<RegionChart> chart = character ? character->ChartSet->FindChart() : nullptr;
    return chart ? _services->Regions.GetRegionData(*chart) : nullptr;
}

void PlayerVesselSystems::CheckRegionBoundary() {
    const Ref<RegionData> region = CurrentRegion();
    if (!region) return;
    const Vec2F offset = GetTransform().WorldPosition().XY() - region->Centre;
    const float radius = static_cast<float>(region->Radius);
    const float outside = offset.Length() - radius;
    // Beyond them there is something else than beyond the others.
    const bool isFar = region->Kind == RegionKind::FarWaters;
    if (outside > Configuration().BoundaryLeaveDistance && !GameState().IsScreenOpen) {
        _services->Events.Interrupt(isFar ? FixedStorylets::FarEdge : FixedStorylets::Edge);
        // Nobody sails on beyond the charts while there is no answer.
        const Vec2F edge = region->Centre + offset.ClampedTo(radius + Configuration().BoundaryLeaveDistance);
        if (!GameState().IsScreenOpen) GetTransform().SetWorldPosition(edge);
    } else if (outside > Configuration().BoundaryWarningDistance && !IsShown(_boundaryMessage)) {
        const VesselTexts& texts = VesselTexts::Get();
        ShowMessage(_boundaryMessage,
                    _services->Random.PickOne(isFar ? texts.FarEdgeWarnings : texts.EdgeWarnings));
    }
}

void PlayerVesselSystems::SetBackgroundMaterial(const Ref<RegionData>& region) {
    const Ref<Material> material = region ? region->BackgroundMaterial.As<Material>() : nullptr;
    if (BackgroundRenderer && material) BackgroundRenderer->Materials = {material};
}

void PlayerVesselSystems::SailingEventTick() {
    const auto character = Character();
    // Nor at a mooring, or while a jetty draws the vessel in.
    if (!character || !IsFree() || !eventGate.IsOpen(GameState()) || IsBesideDock()) return;
    const std::vector<StoryletDeckRange>& decks = _services->SailingEvents.Entries;
    if (_eventCountdowns.empty()) {
        for (const StoryletDeckRange& deck : decks) {
            _eventCountdowns[deck.DeckId] = _services->Random.Range(deck.Minimum, deck.Maximum);
        }
        return;
    }
    for (const StoryletDeckRange& deck : decks) {
        float& countdown = _eventCountdowns[deck.DeckId];
        if (--countdown > 0) continue;
        DrawSailingEvent(*character, deck.DeckId);
        countdown = _services->SailingEvents.GetRandomValue(deck.DeckId, _services->Random);
    }
}

bool PlayerVesselSystems::IsBesideDock() const {
    return std::ranges::any_of(Instance<DockPoint>::All(), &DockPoint::IsVesselInside);
}

void PlayerVesselSystems::DrawSailingEvent(const CharacterEquipmentModel& character, int32_t deckId) {
    std::vector<std::pair<int32_t, int32_t>> available;
    for (const Shared<Storylet>& storylet : _services->Storylets.StoryletsOfProfile(character, deckId)) {
        if (storylet->RequirementsMet(&character)) available.emplace_back(storylet->Number4, storylet->Id);
    }
    if (const auto drawn = _services->Random.PickWeighted(available)) _services->Events.Interrupt(*drawn);
}

}  // namespace vaylorn
