#pragma once

#include "engine/ui/graphics/Label.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Explains, for the gamepad, the small things that something else only shows as icons: a text for whichever
/// is selected. With the mouse their tooltips do that, so it asks to be closed then.
class MessagePopupView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _text, _header, _content, _prompts)

    /// Anew each time, without entries.
    void Show(const std::string& title, const std::string& text, std::function<void()> close);
    /// What the popup says while the control is selected.
    void AddEntry(const Ref<GameObject>& control, const std::string& text) {
        _entries.insert_or_assign(control, text);
    }
    /// Off until all entries are there.
    void SetDescribesSelection(bool isOn) { _describesSelection = isOn; }
    Transform& Header() const { return *_header; }
    Transform& Content() const { return *_content; }

    void Unbind() override;
    void Update() override;

private:
    Ref<Label> _title;
    Ref<Label> _text;
    Ref<Transform> _header;
    Ref<Transform> _content;
    Ref<ButtonPromptBar> _prompts;

    Service<IGameState> _state{this};
    std::unordered_map<Ref<GameObject>, std::string> _entries;
    bool _describesSelection = false;
    bool _isShown = false;
};

}  // namespace vaylorn
