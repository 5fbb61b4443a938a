#pragma once

#include "chart/IGameConfiguration.h"
#include "world/above/IChartPresenter.h"

namespace vaylorn {

/// The vessel's lookout: what comes within its circle is discovered, and gets its mark on the chart. It asks
/// the physics instead of having a trigger, whose contacts would count as the vessel's own.
class ChartMarkerCollider final : public Component {
public:
    FIELDS(Component)

    void Start() override;

private:
    void LookAround() const;
    void Discover(const Ref<InteractableBase>& thing) const;

    Service<IChartPresenter> _chart{this};
    Service<IGameConfiguration> _configuration{this};
    Subscription _looks;
};

}  // namespace vaylorn
