#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "state/IGameState.h"
#include "ui/ShowHideBehaviour.h"

namespace vaylorn {

/// The frame of a side screen: room for its list, and below it one action of its own, if it has any. With the
/// gamepad the prompts of the side panel tell of that one.
class ScrollingPanelView final : public ShowHideBehaviour {
public:
    FIELDS(ShowHideBehaviour, _content, _action, _actionLabel)

    Transform& ContentParent() const { return *_content; }
    /// Gives the button that works it.
    Button& ShowAction(std::string_view label);

    void Awake() override { _action->Object().SetActive(false); }

private:
    Ref<Transform> _content;
    Ref<Button> _action;
    Ref<Label> _actionLabel;

    Service<IGameState> _state{this};
};

}  // namespace vaylorn
