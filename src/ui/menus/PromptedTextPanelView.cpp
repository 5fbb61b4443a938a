#include "ui/menus/PromptedTextPanelView.h"

#include "engine/objects/World.h"
#include "engine/ui/layout/Fitters.h"
#include "ui/menus/MenuTexts.h"
#include "ui/widgets/LabelButtonItemView.h"

namespace vaylorn {

void PromptedTextPanelView::Setup(const std::string& text, bool keepOptionalPart) {
    _text->SetText(text);
    if (!keepOptionalPart && _optionalPart) World::Get().Destroy(*_optionalPart);
    Unbind();
    _hasSecondaryPrompt = true;
    Listen(_state->IsUsingGamepad, [this] { ShowPrompts(); });
}

void PromptedTextPanelView::SetSecondaryPrompt(bool isShown) {
    _hasSecondaryPrompt = isShown;
    ShowPrompts();
}

void PromptedTextPanelView::ShowPrompts() {
    if (!_prompts) return;
    _prompts->HideAll();
    _prompts->Object().SetActive(_state->IsUsingGamepad);
    if (!_state->IsUsingGamepad) return;
    if (_hasSecondaryPrompt) _prompts->Show(PromptKind::Choose, MenuTexts::Get().Choose);
    _prompts->Show(PromptKind::Back, MenuTexts::Get().Back);
    _prompts->RebuildLayout();
}

Button& PromptedTextPanelView::AddButton(const std::string& label, std::function<void()> action) {
    LabelButtonItemView& button = AddRow<LabelButtonItemView>();
    // All are as wide as the menu.
    button.Get<ContentSizeFitter>()->SetEnabled(false);
    button.SetLabel(label);
    button.Clicks().Subscribe(button, std::move(action));
    return button.Button();
}

}  // namespace vaylorn
