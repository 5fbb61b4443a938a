#pragma once

#include "engine/ui/graphics/Label.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Asks for the kind of a new game.
class NewGamePanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _text, _choices, _footer, _prompts)

    void Setup(std::string_view title, std::string_view text) {
        _title->SetText(title);
        _text->SetText(text);
    }
    Transform& Choices() const { return *_choices; }
    Transform& Footer() const { return *_footer; }
    const Ref<ButtonPromptBar>& Prompts() const { return _prompts; }

private:
    Ref<Label> _title;
    Ref<Label> _text;
    Ref<Transform> _choices;
    Ref<Transform> _footer;
    Ref<ButtonPromptBar> _prompts;
};

}  // namespace vaylorn
