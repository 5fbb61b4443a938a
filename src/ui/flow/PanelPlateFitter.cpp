#include "ui/flow/PanelPlateFitter.h"

#include "engine/time/Time.h"

namespace vaylorn {

void PanelPlateFitter::LateUpdate() {
    const size_t screens = Views->ChildCount();
    const bool opens = std::exchange(_wasEmpty, screens == 0);
    // It fades away as it is.
    if (screens == 0) return;
    float wanted = RectTransform::From(&Views->Child(screens - 1))->OffsetMin().Y;
    if (_state->IsVesselDocked) wanted = std::min(wanted, Views->Height() - LeastHeightInPort);
    if (std::abs(wanted - _lift) < 0.5f) return;
    const float lift = opens ? wanted : Lerp(_lift, wanted, Clamp01(Time::UnscaledDelta() * Rate));
    for (const Ref<RectTransform>& plate : Plates)
        plate->SetOffsetMin(plate->OffsetMin() + Vec2F(0, lift - _lift));
    _lift = lift;
}

}  // namespace vaylorn
