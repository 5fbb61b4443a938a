#pragma once

#include "chart/RegionChart.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

class AiNavigationGraph;
class DockPoint;
class StaggeredActivator;
class TriggerZone;

/// The root of a scene that was dealt to a cell of a region's chart: ties what is in it to the chart.
class SceneMarker final : public Component {
public:
    FIELDS_DECLARED

    Ref<vaylorn::SceneData> SceneData;
    /// Where the vessel can lie here.
    std::vector<Ref<DockPoint>> DockPoints;
    /// The areas of the scene, inactive ones included.
    std::vector<Ref<TriggerZone>> HiddenChildren;
    /// The waypoints of the agents that live here; empty when none do.
    Ref<AiNavigationGraph> TargetRoot;
    /// What appears piece by piece when the vessel comes near.
    std::vector<Ref<GameObject>> RevealObjects;

    /// The cell's entry that the scene stands for.
    Ref<ChartEntryInfo> Owner;
    /// The diagonal of the box around the reveal objects: what is that far away appears after a second.
    float RevealSpeed = 0;
    /// Switches on what the scene starts with.
    Ref<StaggeredActivator> StartRoutine;
};

}  // namespace vaylorn
