#include "ui/ship/ScrollingPanelView.h"

namespace vaylorn {

Button& ScrollingPanelView::ShowAction(std::string_view label) {
    Unbind();
    _actionLabel->SetText(label);
    _action->Clicked().RemoveListeners();
    SoundClicks(_action);
    Listen(_state->IsUsingGamepad, [this](bool isOn) { _action->Object().SetActive(!isOn); });
    return *_action;
}

}  // namespace vaylorn
