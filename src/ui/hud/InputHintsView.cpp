#include "ui/hud/InputHintsView.h"

#include "narrative/text/Sentence.h"
#include "ui/hud/HudTexts.h"

namespace vaylorn {

Button& InputHintsView::GetButton(HudButton button) const {
    const auto index = static_cast<size_t>(button);
    if (index < _buttons.size()) return *_buttons[index];
    throw DataError(Describe() + " needs more Buttons than " + std::to_string(_buttons.size()));
}

void InputHintsView::SetUsable(HudButton button, bool isUsable) {
    GetButton(button).SetInteractable(isUsable);
}

void InputHintsView::SetTogglesActive(bool areActive) {
    for (const Ref<GameObject>& object : _toggles) object->SetActive(areActive);
}

void InputHintsView::BindHints() {
    const HudTexts& texts = HudTexts::Get();
    for (size_t i = 0; i < _buttons.size() && i < texts.Buttons.size(); ++i) {
        const ButtonText& hint = texts.Buttons[i];
        Tooltips().BindText(_buttons[i]->Object(), hint.Title, [this, &hint, &texts] {
            return Sentence(texts.ButtonKey, {_input->GetActionGlyph(hint.Action)});
        });
    }
}

}  // namespace vaylorn
