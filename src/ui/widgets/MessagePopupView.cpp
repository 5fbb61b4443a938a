#include "ui/widgets/MessagePopupView.h"

#include "engine/ui/events/UiSelection.h"
#include "narrative/text/InterfaceTexts.h"

namespace vaylorn {

void MessagePopupView::Show(const std::string& title, const std::string& text, std::function<void()> close) {
    Unbind();
    _title->SetText(title);
    _text->SetText(text);
    _isShown = _state->IsDialogOpen = _state->IsMessagePopupOpen = true;
    // Only when it changes: the popup may be shown with the mouse in use.
    Listen(_state->IsUsingGamepad, [this, wasOn = false, close = std::move(close)](bool isOn) mutable {
        _prompts->HideAll();
        if (isOn) _prompts->Show(PromptKind::Back, InterfaceTexts::Get().Close);
        _prompts->RebuildLayout();
        if (std::exchange(wasOn, isOn) && !isOn && close) close();
    });
}

void MessagePopupView::Update() {
    if (!_describesSelection) return;
    const auto entry = _entries.find(UiSelection::GetSelected());
    if (entry != _entries.end() && _text->Text() != entry->second) _text->SetText(entry->second);
}

void MessagePopupView::Unbind() {
    _entries.clear();
    _describesSelection = false;
    if (std::exchange(_isShown, false)) _state->IsDialogOpen = _state->IsMessagePopupOpen = false;
    UiViewBase::Unbind();
}

}  // namespace vaylorn
