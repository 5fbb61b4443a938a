#include "ui/hud/InputHintsView.h"

#include "narrative/text/Sentence.h"
#include "ui/hud/HudTexts.h"

namespace vaylorn {

namespace {

constexpr float lockedAlpha = 0.4f;

}  // namespace

Button& InputHintsView::GetButton(HudButton button) const {
    const auto index = static_cast<size_t>(button);
    if (index < _buttons.size()) return *_buttons[index];
    throw DataError(Describe() + " needs more Buttons than " + std::to_string(_buttons.size()));
}

void InputHintsView::SetUsable(HudButton button, bool isUsable) {
    GetButton(button).SetInteractable(isUsable);
}

void InputHintsView::SetLocked(bool isLocked) {
    _group->SetInteractable(!isLocked);
    _group->SetAlpha(isLocked ? lockedAlpha : 1);
}

void InputHintsView::SetTogglesActive(bool areActive) {
    for (const Ref<GameObject>& object : _toggles) object->SetActive(areActive);
}

void InputHintsView::BindHints() {
    const HudTexts& texts = HudTexts::Get();
    for (size_t i = 0; i < _buttons.size() && i < texts.Buttons.size(); ++i) {
        const ButtonText& hint = texts.Buttons[i];
        // Whatever else is locked, these two keys work.
        const bool worksAlways = i >= static_cast<size_t>(HudButton::Menu);
        Tooltips().BindText(_buttons[i]->Object(), hint.Title, [this, &hint, &texts, worksAlways] {
            if (!worksAlways && !_group->IsInteractable()) return std::string();
            return Sentence(texts.ButtonKey, {_input->GetActionGlyph(hint.Action)});
        });
    }
}

}  // namespace vaylorn
