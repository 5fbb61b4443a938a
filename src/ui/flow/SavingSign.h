#pragma once

#include "engine/ui/CanvasGroup.h"

namespace vaylorn {

/// Shows while something is being stored, and long enough to be read.
class SavingSign final : public Component {
public:
    FIELDS(Component, _group, _fadeInTime, _fadeOutTime, _shortestTime)

    void BeginSaving();
    void EndSaving();

    void Update() override;

private:
    Ref<CanvasGroup> _group;
    float _fadeInTime = 0.1f;
    float _fadeOutTime = 0.2f;
    /// Since the last time that something began to be stored.
    float _shortestTime = 3;

    float _shownTime = 0;
    int32_t _running = 0;
};

}  // namespace vaylorn
