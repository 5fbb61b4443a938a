#include "ui/widgets/panels/NumberTextView.h"

#include "ui/screens/InterfaceTexts.h"

namespace vaylorn {

void NumberTextView::Setup(int32_t maximum, bool canConfirm) {
    const DiscardTexts& texts = InterfaceTexts::Get().Discard;
    _title->SetText(texts.Title);
    _text->SetText(texts.Text);
    _headings.at(0)->SetText(texts.Kept);
    _headings.at(1)->SetText(texts.Discarded);
    _cancel->SetLabel(texts.Cancel);
    _confirm->SetLabel(texts.Confirm);
    _maximum = maximum;
    SetInteractable(canConfirm);
}

}  // namespace vaylorn
