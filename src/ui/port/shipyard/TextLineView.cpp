#include "ui/port/shipyard/TextLineView.h"

#include "engine/base/Text.h"
#include "narrative/text/InterfaceTexts.h"
#include "ui/PlainName.h"

namespace vaylorn {

void TextLineView::Setup(const std::string& title, const std::string& text) {
    Unbind();
    _title->SetText(title);
    _text->SetText(text);
    Listen(_field->Changed(), [this](const std::string& name) {
        _field->SetTextSilently(PlainName(name));
        Validate();
    });
    Validate();
}

void TextLineView::SetConfirmControl(LabelButtonItemView& button) {
    _confirm = button;
    Validate();
}

void TextLineView::Validate() const {
    const bool isEmpty = Trim(_field->Text()).empty();
    const NamingTexts& texts = InterfaceTexts::Get().Naming;
    _hint->SetText(isEmpty ? texts.Missing : texts.Ready);
    if (_confirm) _confirm->SetInteractable(!isEmpty);
}

}  // namespace vaylorn
