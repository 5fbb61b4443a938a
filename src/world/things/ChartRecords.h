#pragma once

#include "chart/RegionChart.h"
#include "engine/ui/graphics/WorldText.h"
#include "world/things/InteractableBase.h"
#include "world/things/VesselContact.h"

namespace vaylorn {

/// The name of a stretch of water: it is written on the chart once the vessel has come into its trigger.
class LabelMarker final : public InteractableBase {
public:
    FIELDS(InteractableBase, Label, LabelStyle)

    /// The name as it stands in the world; without one, the display name is written.
    Ref<WorldText> Label;
    /// 0 keeps its size on the screen; 1 grows with the chart, and shows from near by only.
    int32_t LabelStyle = 0;

    void OnTriggerEnter(Collider& other) override {
        if (IsVessel(other)) SetDiscovered(true);
    }
};

/// Waters that agents know of from afar: they steer for the marks inside the object's collider.
class ChartArea final : public Component {
public:
    FIELDS(Component, Tags)
    std::vector<Ref<ZoneTag>> Tags;
};

/// What can be found below the root of a place and stands for a place of its own, inactive things included.
std::vector<Ref<InteractableBase>> LandmarksOf(const GameObject& root);

/// Under which the chart remembers the thing: the place that it stands for, or else where its scene has it.
std::string ChartKeyOf(const InteractableBase& thing);

/// What the character's chart knows of the thing; none where no chart leads.
Shared<ChartCellRef> ChartEntryOf(const InteractableBase& thing);

/// What the chart shows of the thing, where it stands now.
ChartMarker ChartMarkerOf(const InteractableBase& source);

/// Makes the markers and areas of a place anew from its scene, whose root must not have been placed yet.
/// Roads are spots on the open water: those that no object stands for are kept.
void RefreshChartData(SceneData& data, const GameObject& root);

}  // namespace vaylorn
