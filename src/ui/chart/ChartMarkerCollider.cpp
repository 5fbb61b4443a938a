#include "ui/chart/ChartMarkerCollider.h"

#include "engine/physics/Physics.h"
#include "ui/chart/ChartMarkerView.h"
#include "world/things/ChartRecords.h"
#include "world/things/Discovery.h"
#include "world/things/ExplorationMarker.h"

namespace vaylorn {

namespace {

/// No vessel crosses its own circle in that time.
constexpr double secondsBetweenLooks = 0.2;

}  // namespace

void ChartMarkerCollider::Start() {
    _looks = Repeat(0, secondsBetweenLooks, [this] { LookAround(); });
}

void ChartMarkerCollider::LookAround() const {
    const Physics::TriggerScope withTriggers(true);
    const Vec2F here = GetTransform().WorldPosition().XY();
    for (const Ref<Collider>& near : Physics::OverlapCircle(here, _configuration->ChartDiscoveryRadius)) {
        if (const Ref<InteractableBase> thing = near->Get<InteractableBase>()) Discover(thing);
    }
}

void ChartMarkerCollider::Discover(const Ref<InteractableBase>& thing) const {
    // These two must be reached; a cairn that counted as found would never give its experience.
    if (thing->Get<LabelMarker>() || thing->Get<ExplorationMarker>()) return;
    thing->SetDiscovered(true);
    if (const Ref<ChartMarkerView> marker = _chart->GetWorldObjectMarker(thing))
        return marker->MarkDiscovered();
    const Ref<Discovery> discovery = thing->Get<Discovery>();
    if (!discovery || !discovery->IsDiscoverable || discovery->IsExcluded) return;
    thing->Charted = true;
    _chart->AddWorldObjectMarkers({thing}, 1, true);
}

}  // namespace vaylorn
