#include "world/things/ChartRecords.h"

#include "world/things/Discovery.h"
#include "world/things/SceneMarker.h"
#include "world/things/docks/DockPoint.h"

namespace vaylorn {

std::vector<Ref<InteractableBase>> LandmarksOf(const GameObject& root) {
    std::vector<Ref<InteractableBase>> landmarks = root.GetAllInChildren<InteractableBase>(true);
    std::erase_if(landmarks, [](const Ref<InteractableBase>& thing) { return thing->LocationKey.empty(); });
    return landmarks;
}

std::string ChartKeyOf(const InteractableBase& thing) {
    return thing.LocationKey.empty() ? thing.Object().Path() : thing.LocationKey;
}

Shared<ChartCellRef> ChartEntryOf(const InteractableBase& thing) {
    const Ref<SceneMarker> place = thing.GetInParents<SceneMarker>();
    if (!place || !place->Owner) return nullptr;
    return place->Owner->FindOrAddRef(ChartKeyOf(thing));
}

ChartMarker ChartMarkerOf(const InteractableBase& source) {
    ChartMarker marker;
    marker.StateCode = source.StateCode;
    marker.Target = source.LocationKey;
    marker.Name = source.DisplayName;
    marker.Position = source.GetTransform().WorldPosition().XY();
    marker.Description = source.Description;
    if (const auto* label = dynamic_cast<const LabelMarker*>(&source)) {
        marker.Kind = ChartMarkerKind::Label;
        marker.LabelText = label->Label ? label->Label->Text : label->DisplayName;
        marker.LabelStyle = label->LabelStyle;
    } else if (const auto* port = dynamic_cast<const DockPoint*>(&source)) {
        marker.Kind = ChartMarkerKind::Port;
        marker.EntityId = port->EntityId;
        marker.ContentId = port->ContentId;
        marker.PortFlag = port->PortFlag;
        marker.StateCode = port->IsPortVariant ? MarkState::PortVariant : MarkState::Port;
    } else if (const auto* discovery = dynamic_cast<const Discovery*>(&source)) {
        marker.Kind = ChartMarkerKind::Discovery;
        marker.Caption = discovery->Caption;
    } else {
        marker.Kind = ChartMarkerKind::Other;
    }
    return marker;
}

void RefreshChartData(SceneData& data, const GameObject& root) {
    std::vector<ChartMarker> markers;
    for (const Ref<InteractableBase>& landmark : LandmarksOf(root))
        markers.push_back(ChartMarkerOf(*landmark));
    for (const ChartMarker& old : data.ChartMarkers) {
        const auto isSame = [&](const ChartMarker& marker) {
            return marker.StateCode == old.StateCode && marker.Target == old.Target;
        };
        if (old.StateCode == MarkState::Roads && std::ranges::none_of(markers, isSame))
            markers.push_back(old);
    }
    data.ChartMarkers = std::move(markers);

    data.Areas.clear();
    for (const Ref<ChartArea>& area : root.GetAllInChildren<ChartArea>(true)) {
        ChartAreaRecord& record = data.Areas.emplace_back();
        record.AreaName = area->Tags;
        const Ref<Collider> shape = area->Get<Collider>();
        std::ranges::copy_if(
            data.ChartMarkers, std::back_inserter(record.Markers),
            [&](const ChartMarker& marker) { return shape->OverlapsPoint(marker.Position); });
    }
}

}  // namespace vaylorn
