#pragma once

#include "engine/objects/GameObject.h"
#include "engine/reactive/RxHelpers.h"
#include "state/IGameState.h"

namespace vaylorn {

/// A hint that goes for good when the player has seen the chart.
class HideWhenChartSeen final : public Component {
public:
    FIELDS(Component)

    void Start() override {
        if (_state->IsChartHintSeen) return;
        _seen = RxHelpers::WhereSelect(
            _state->IsChartHintSeen, [this] { Object().SetActive(false); }, true);
    }
    void OnDestroy() override { _seen.Dispose(); }

private:
    Service<IGameState> _state{this};
    Subscription _seen;
};

}  // namespace vaylorn
