#pragma once

#include "engine/time/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "state/IGameState.h"

namespace vaylorn {

/// `Whole`: the promotions and the quick menu, which lie over everything.
enum class CoveringPanel { Main, Right, Whole };
ENUM_NAMES(CoveringPanel, Main, Right, Whole)

/// Fades its group away while a panel is open, which covers a part of it.
class HiddenBehindPanel final : public Component {
public:
    FIELDS(Component, Group, FadeTime, Panel)

    Ref<CanvasGroup> Group;
    float FadeTime = 0.2f;
    CoveringPanel Panel = CoveringPanel::Main;

    void Update() override {
        const bool isHidden = IsPanelOpen();
        Group->SetAlpha(MoveTowards(Group->Alpha(), isHidden ? 0 : 1, Time::UnscaledDelta() / FadeTime));
        Group->SetBlocksRays(!isHidden);
    }

private:
    bool IsPanelOpen() const {
        switch (Panel) {
            case CoveringPanel::Main:
                return _state->IsMainPanelOpen;
            case CoveringPanel::Right:
                return _state->IsOverlayPanelOpen;
            case CoveringPanel::Whole:
                return _state->IsUpgradeScreenOpen || _state->IsRadialMenuOpen;
        }
        return false;
    }

    Service<IGameState> _state{this};
};

}  // namespace vaylorn
