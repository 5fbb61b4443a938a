#pragma once

#include "chart/RegionData.h"
#include "world/things/InteractableBase.h"

namespace vaylorn {

class ChartMarkerView;

/// The chart, and the marks on it.
class IChartPresenter {
public:
    virtual ~IChartPresenter() = default;
    /// At each start of the world; there must be a character.
    virtual void Initialize() = 0;
    virtual void Dispose() = 0;
    /// Opens it, or closes it.
    virtual void Toggle() = 0;
    virtual void RepaintFog() = 0;

    /// Marks that the character knows of before it has been there. `isSpecial`: they appear in the second
    /// way.
    virtual void AddKnownRecords(const std::vector<ChartMarker>& records, bool isSpecial) = 0;
    virtual const std::vector<ChartMarker>& KnownRecords() const = 0;
    /// Marks for objects of the loaded region, at most so many.
    virtual void AddWorldObjectMarkers(const std::vector<Ref<InteractableBase>>& objects, int32_t maximum,
                                       bool isSpecial) = 0;
    virtual void RemoveWorldObjectMarker(const Ref<InteractableBase>& object) = 0;
    /// Empty when the object has none of its own.
    virtual Ref<ChartMarkerView> GetWorldObjectMarker(const Ref<InteractableBase>& object) const = 0;
    virtual void SetMarkerState(const Ref<InteractableBase>& object, int32_t state) = 0;
};

}  // namespace vaylorn
