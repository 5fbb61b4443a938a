#include "ui/dialogs/PromptPairView.h"

#include "engine/input/Controls.h"
#include "engine/ui/CanvasGroup.h"

namespace vaylorn {

void PromptItemView::Setup(const ActionPrompt& prompt) {
    _prompt = prompt;
    Unbind();
    Listen(_state->IsUsingGamepad, [this] { Refresh(); });
    Listen(Controls::Changed(), [this] { Refresh(); });
}

void PromptItemView::Refresh() {
    const bool hasGamepad = _state->IsUsingGamepad;
    _glyph->Object().SetActive(hasGamepad);
    if (hasGamepad) {
        _glyph->SetSprite(_icons->GetForAction(_prompt.Action));
        _text->SetText(_prompt.Text);
    } else {
        _text->SetText("[" + _input->GetActionGlyph(_prompt.Action) + "] " + _prompt.Text);
    }
}

void PromptPairView::ShowPrompts(const std::vector<ActionPrompt>& prompts) {
    const std::array items = {&*_first, &*_second};
    for (size_t i = 0; i < items.size(); ++i) {
        items[i]->SetActive(i < prompts.size());
        if (i < prompts.size()) items[i]->Setup(prompts[i]);
    }
    SetEntriesShown(false);
}

void PromptPairView::SetShown(bool isShown) {
    _motion->SetBool("Shown", isShown);
    // A click on it is none on the water behind it.
    Object().Get<CanvasGroup>()->SetBlocksRays(isShown);
}

}  // namespace vaylorn
