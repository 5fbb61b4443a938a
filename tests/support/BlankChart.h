#pragma once

#include "ui/chart/ChartMarkerView.h"
#include "world/above/IChartPresenter.h"

namespace vaylorn {

/// For a sea without an interface.
class BlankChart final : public IChartPresenter {
public:
    void Initialize() override {}
    void Dispose() override {}
    void Toggle() override {}
    void RepaintFog() override {}
    void AddKnownRecords(const std::vector<ChartMarker>&, bool) override {}
    const std::vector<ChartMarker>& KnownRecords() const override { return _none; }
    void AddWorldObjectMarkers(const std::vector<Ref<InteractableBase>>&, int32_t, bool) override {}
    void RemoveWorldObjectMarker(const Ref<InteractableBase>&) override {}
    Ref<ChartMarkerView> GetWorldObjectMarker(const Ref<InteractableBase>&) const override { return {}; }
    void SetMarkerState(const Ref<InteractableBase>&, int32_t) override {}

private:
    std::vector<ChartMarker> _none;
};

}  // namespace vaylorn
