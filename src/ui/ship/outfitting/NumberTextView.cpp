#include "ui/ship/outfitting/NumberTextView.h"

#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"

namespace vaylorn {

void NumberTextView::Setup(int32_t maximum, bool canConfirm) {
    const DiscardTexts& texts = InterfaceTexts::Get().Discard;
    _headings.at(0)->SetText(texts.Kept);
    _headings.at(1)->SetText(texts.Discarded);
    _cancel->SetLabel(texts.Cancel);
    _confirm->SetLabel(texts.Confirm);
    _maximum = maximum;
    SetInteractable(canConfirm);
}

void NumberTextView::ShowValue(int32_t value) {
    const DiscardTexts& texts = InterfaceTexts::Get().Discard;
    const int32_t excess = value - _maximum;
    _title->SetText(excess > 0 ? texts.OverloadedTitle : texts.Title);
    const std::string text = excess > 0 ? Sentence(texts.OverloadedText, {excess}) : texts.Text;
    _text->SetText(_state->IsUsingGamepad ? text : Sentence(texts.KeyboardHint, {text}));
    _gauge->Show(value, _maximum);
}

}  // namespace vaylorn
