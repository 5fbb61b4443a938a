#pragma once

#include "engine/time/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Fades its group away while a panel is open, which covers a part of it.
class HiddenBehindPanel final : public Component {
public:
    FIELDS(Component, Group, FadeTime, IsRightPanel)

    Ref<CanvasGroup> Group;
    float FadeTime = 0.2f;
    /// Or else the main one.
    bool IsRightPanel = false;

    void Update() override {
        const bool isHidden = IsRightPanel ? _state->IsOverlayPanelOpen : _state->IsMainPanelOpen;
        Group->SetAlpha(MoveTowards(Group->Alpha(), isHidden ? 0 : 1, Time::UnscaledDelta() / FadeTime));
        Group->SetBlocksRays(!isHidden);
    }

private:
    Service<IGameState> _state{this};
};

}  // namespace vaylorn
