#include "ui/dialogs/ConfirmDialogView.h"

#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/UiSelection.h"

namespace vaylorn {

void ConfirmDialogView::Show(const std::string& title, const std::string& text,
                             const std::vector<Ref<GameObject>>& buttons) {
    _title->SetText(title);
    _text->SetText(text);
    _buttons = buttons;
    _isShown = true;
    _previousSelection = UiSelection::GetSelected();
    _wasSelectionHeld = std::exchange(_state->IsBackHeld, true);
    _state->IsDialogOpen = true;
    // Somebody who waits for a scene may have switched it off, and would never hear the answer.
    EventSystem::Get().SetNavigation(true);
    CaptureSelection();
}

void ConfirmDialogView::Update() {
    if (std::exchange(_isLeaving, false) && _wayOut) _wayOut->Click();
    if (_isShown && !Above()) CaptureSelection();
}

void ConfirmDialogView::OnCancel() {
    // In the next frame, so that the same press doesn't close what lies under the dialog as well.
    _isLeaving = true;
}

void ConfirmDialogView::CaptureSelection() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (selected && selected->GetTransform().IsBelow(GetTransform())) return;
    if (!_buttons.empty()) UiSelection::Select(_buttons.front());
}

void ConfirmDialogView::Unbind() {
    if (std::exchange(_isShown, false)) {
        if (const Ref<ConfirmDialogView> above = Above()) {
            // The one that is still open gives back what this one would have.
            above->_previousSelection = _previousSelection;
            above->_wasSelectionHeld = _wasSelectionHeld;
        } else {
            _state->IsBackHeld = _wasSelectionHeld;
            _state->IsDialogOpen = !Others().empty() || _state->IsMessagePopupOpen;
            _screens->GiveBackSelection(_previousSelection);
        }
    }
    UiViewBase::Unbind();
}

std::vector<Ref<ConfirmDialogView>> ConfirmDialogView::Others() const {
    std::vector<Ref<ConfirmDialogView>> others;
    for (const Ref<Transform>& sibling : GetTransform().Parent()->Children()) {
        const Ref<ConfirmDialogView> other = sibling->Object().Get<ConfirmDialogView>();
        if (other && other->_isShown) others.push_back(other);
    }
    return others;
}

Ref<ConfirmDialogView> ConfirmDialogView::Above() const {
    for (const Ref<ConfirmDialogView>& other : Others()) {
        if (other->GetTransform().SiblingIndex() > GetTransform().SiblingIndex()) return other;
    }
    return nullptr;
}

}  // namespace vaylorn
