#include "ui/menus/ChoicePopupView.h"

#include "engine/ui/events/UiSelection.h"

namespace vaylorn {

void ChoicePopupView::Setup(const std::string& title, const std::string& text,
                            const std::vector<Ref<GameObject>>& options) {
    _title->SetText(title);
    _text->SetText(text);
    _options = options;
    _previousSelection = _state->IsUsingGamepad ? UiSelection::GetSelected() : nullptr;
    Refocus();
}

void ChoicePopupView::Refocus() {
    if (!_state->IsUsingGamepad || _options.empty()) return;
    if (std::ranges::count(_options, UiSelection::GetSelected()) == 0) UiSelection::Select(_options.front());
}

void ChoicePopupView::Close() {
    _screens->GiveBackSelection(std::exchange(_previousSelection, nullptr));
    UiViewBase::Close();
}

}  // namespace vaylorn
