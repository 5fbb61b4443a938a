#pragma once

#include "engine/ui/CanvasGroup.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Shows while something is being stored, and long enough to be read. It stands where no screen has prompts.
class SavingSign final : public Component {
public:
    FIELDS(Component, _group, _fadeInTime, _fadeOutTime, _shortestTime, _place, _placeOnChart)
    using NeededTransform = RectTransform;

    void BeginSaving();
    void EndSaving();

    void Update() override;

private:
    Ref<CanvasGroup> _group;
    float _fadeInTime = 0.1f;
    float _fadeOutTime = 0.2f;
    /// Since the last time that something began to be stored.
    float _shortestTime = 3;
    // From the middle of the lower edge.
    Vec2F _place;
    Vec2F _placeOnChart;

    Service<IGameState> _state{this};
    float _shownTime = 0;
    int32_t _running = 0;
};

}  // namespace vaylorn
