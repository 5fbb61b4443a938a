#pragma once

#include "engine/ui/controls/InputField.h"
#include "ui/widgets/LabelButtonItemView.h"

namespace vaylorn {

/// A text to write, and buttons that do something with it.
class TextEntryView : public UiViewBase {
public:
    FIELDS(UiViewBase, _field, _buttons)

    /// What the buttons say; the others are hidden.
    void Setup(const std::vector<std::string>& labels) {
        for (size_t i = 0; i < _buttons.size(); ++i) {
            _buttons[i]->SetActive(i < labels.size());
            if (i < labels.size()) _buttons[i]->SetLabel(labels[i]);
        }
    }
    const std::string& Text() const { return _field->Text(); }
    void SetText(std::string_view text) { _field->SetText(text); }
    ControlEvent<>& Clicks(size_t button = 0) const { return _buttons.at(button)->Clicks(); }
    void SetInteractable(bool isInteractable) {
        for (const Ref<LabelButtonItemView>& button : _buttons) button->SetInteractable(isInteractable);
    }

private:
    Ref<InputField> _field;
    std::vector<Ref<LabelButtonItemView>> _buttons;
};

/// The same with a number.
class NumberEntryView : public TextEntryView {
public:
    FIELDS(TextEntryView)

    /// None for anything but a whole number.
    std::optional<int32_t> Value() const { return ParseInt(Text()); }
    void ClearInput() { SetText(""); }
};

/// A number for commands, and what became of them.
class NumberCommandView final : public NumberEntryView {
public:
    FIELDS(NumberEntryView, _answer)

    void ShowAndClear(std::string_view answer) {
        _answer->SetText(answer);
        ClearInput();
    }
    /// In place of what the button did before.
    void Bind(size_t button, std::function<void()> action) {
        Clicks(button).RemoveListeners();
        Clicks(button).AddListener(std::move(action));
    }

private:
    Ref<Label> _answer;
};

}  // namespace vaylorn
