#include "ai/minds/PassionSelector.h"

#include "ai/navigation/AiLocationRegistry.h"
#include "chart/IRegionDataLookup.h"
#include "engine/base/Scratch.h"
#include "narrative/above/ICharacterProvider.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

namespace {

/// A home without waypoints around it must not hold the game up.
constexpr int nodeDraws = 200;

}  // namespace

Ref<Passion> PassionSelector::ChoosePassion(const std::vector<Ref<Passion>>& passions,
                                            AiMeasureContext& context) {
    Scratch<std::pair<int32_t, Ref<Passion>>> weights;
    for (const Ref<Passion>& passion : passions) weights.emplace_back(passion->GetWeight(context), passion);
    return _random.PickWeighted(weights).value_or(nullptr);
}

Ref<AiNavNode> PassionSelector::ChooseLocus(const Passion& passion, AiMeasureContext& context) {
    switch (passion.Locus) {
        case PassionLocus::Player:
            return _vessels.GetNavigationNodeAtVessel();
        case PassionLocus::Zone:
            return ChooseZoneLocus(passion);
        case PassionLocus::Node:
            return passion.LocusMeasures.empty() ? DrawNode(passion, context)
                                                 : ChooseNodeLocus(passion, context);
        case PassionLocus::Hold:
            return nullptr;
    }
    return nullptr;
}

Ref<AiNavNode> PassionSelector::DrawNode(const Passion& passion, const AiMeasureContext& context) {
    Ref<AiNavNode> node;
    for (int draw = 0; draw < nodeDraws; ++draw) {
        node = *_random.PickOne(context.NavigationGraph->Nodes.Items());
        const float distance = Distance(node->GetCachedWorldPosition(), context.HomePosition.XY());
        if (!passion.Tethered || distance <= passion.HomeRadius) return node;
    }
    Log::Warning(passion.Path() + " finds no waypoint near the home of an agent");
    return node;
}

Ref<AiNavNode> PassionSelector::ChooseNodeLocus(const Passion& passion, AiMeasureContext& context) {
    Ref<AiNavNode> chosen;
    float best = std::numeric_limits<float>::lowest();
    // Shuffled, so that chance decides between equals.
    for (const Shared<AiNavNode>& node : _random.Shuffle(context.NavigationGraph->Nodes.Items())) {
        context.TargetPoint = node->GetCachedWorldPosition();
        const float score = passion.Score(context);
        if (!(score > best)) continue;
        best = score;
        chosen = *node;
    }
    return chosen;
}

Ref<AiNavNode> PassionSelector::ChooseZoneLocus(const Passion& passion) {
    const std::vector<Vec2F> points = FindZonePoints(passion);
    if (points.empty()) return nullptr;
    const Vec2F point = _random.PickOne(points);
    const Ref<AiNavigationGraph> location = _locations.FindLocationAt(point);
    return location ? location->FindNodeInZone(point) : nullptr;
}

std::vector<Vec2F> PassionSelector::FindZonePoints(const Passion& passion) {
    std::vector<Vec2F> points;
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!character) return points;
    for (const Shared<RegionChart>& chart : character->ChartSet->Charts) {
        for (const Shared<ChartCell>& cell : chart->GetAllCells()) {
            // Only what is there can be reached; the other regions are not.
            if (!cell->Entry || !cell->Entry->SpawnedContent) continue;
            const Ref<RegionData> region = _regions.GetRegionData(*chart);
            const Ref<SceneData> scene = _regions.GetSceneData(cell->Entry);
            if (!region || !scene) continue;
            for (const ChartAreaRecord& area : scene->Areas) {
                const bool isWanted = passion.ZoneTags.empty() || area.AreaName.empty() ||
                                      ShareTag(area.AreaName, passion.ZoneTags);
                if (!isWanted) continue;
                for (const ChartMarker& marker : area.Markers) {
                    points.push_back(ChartGeometry::MarkerWorldPosition(*region, *cell, marker));
                }
            }
        }
    }
    return points;
}

}  // namespace vaylorn
