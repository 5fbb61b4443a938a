#pragma once

#include "engine/ui/controls/InputField.h"
#include "ui/widgets/LabelButtonItemView.h"

namespace vaylorn {

/// Asks for a name, which takes no tags or tokens.
class TextLineView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _text, _field, _hint, _buttons)

    void Setup(const std::string& title, const std::string& text);
    /// Off while there is no name.
    void SetConfirmControl(LabelButtonItemView& button);
    InputField& Field() const { return *_field; }
    Transform& ButtonParent() const { return *_buttons; }

private:
    void Validate() const;

    Ref<Label> _title;
    Ref<Label> _text;
    Ref<InputField> _field;
    Ref<Label> _hint;
    Ref<Transform> _buttons;

    Ref<LabelButtonItemView> _confirm;
};

}  // namespace vaylorn
