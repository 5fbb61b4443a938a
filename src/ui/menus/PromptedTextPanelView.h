#pragma once

#include "engine/ui/controls/Button.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A menu in the middle of the screen: a title, rows of controls, and with the gamepad what its buttons do.
class PromptedTextPanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _text, _optionalPart, _rows, _note, _prompts)

    void Setup(const std::string& text, bool keepOptionalPart);
    /// Below the rows.
    void SetNote(const std::string& text) { UiHelpers::ShowOrHide(*_note, text); }
    /// Whether it tells which button chooses, besides the one that goes back.
    void SetSecondaryPrompt(bool isShown);

    template <class Row>
    Row& AddRow() {
        return CreateView<Row>(_rows->GetTransform());
    }
    Button& AddButton(const std::string& label, std::function<void()> action);

private:
    void ShowPrompts();

    Ref<Label> _text;
    Ref<GameObject> _optionalPart;
    Ref<GameObject> _rows;
    Ref<Label> _note;
    Ref<ButtonPromptBar> _prompts;

    Service<IGameState> _state{this};
    bool _hasSecondaryPrompt = true;
};

}  // namespace vaylorn
