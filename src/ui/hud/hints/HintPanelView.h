#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "state/IGameState.h"
#include "ui/UiViewBase.h"
#include "ui/hud/hints/HintRowView.h"
#include "ui/scrolling/GamepadScrollController.h"

namespace vaylorn {

/// The list of hints for players with a mouse. It is as high as the newest one, so that none is cut off.
class HintPanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _scroller, _closeButton, _hideButton, _group, _besideRightPanel)

    Transform& RowParent() const { return *_scroller->Content(); }
    GamepadScrollController& Scroller() const { return *_scroller; }
    Button& CloseButton() const { return *_closeButton; }
    Button& HideButton() const { return *_hideButton; }

    void StandBesideRightPanel(bool isOpen);

    void LateUpdate() override;

private:
    /// Where that panel begins, as a part of the screen's width.
    float _besideRightPanel = 1;
    Ref<GamepadScrollController> _scroller;
    Ref<Button> _closeButton;
    Ref<Button> _hideButton;
    Ref<CanvasGroup> _group;

    Service<IGameState> _state{this};
};

}  // namespace vaylorn
