#include "ui/upgrades/UpgradeChoiceView.h"

namespace vaylorn {

void UpgradeChoiceView::Awake() {
    SoundClicks(Button);
    Listen(Clicks(), [this] { Choose(); });
    Listen(Selects(), [this] { Highlight(true); });
    Listen(EventsOf(Button->Object()).Deselects(), [this] { Highlight(false); });
}

void UpgradeChoiceView::Highlight(bool isOn) {
    if (!_isChosen && CanBeHighlighted()) _looks->Play(isOn ? "Highlighted" : "Normal");
}

void UpgradeChoiceView::ShowChosen() {
    _isChosen = true;
    _looks->Play("Chosen");
}

void UpgradeChoiceView::ResetLook() {
    _isChosen = false;
    _looks->Play("Normal");
}

}  // namespace vaylorn
