#pragma once

#include "engine/ui/controls/Button.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/ShowHideBehaviour.h"
#include "ui/scrolling/GamepadScrollController.h"

namespace vaylorn {

/// What the screens of the main panel have in common: a heading, contents that scroll, a footer for buttons,
/// a button that closes them, for the mouse, and prompts for the gamepad. The views of screens stand on the
/// same object and call it their `Frame`.
class PanelFrameView final : public ShowHideBehaviour {
public:
    FIELDS(ShowHideBehaviour, _title, _subtitle, _note, _scroll, _footer, _closeButton, _prompts, _group)

    // Hidden while they are empty.

    void SetTitle(std::string_view text) { ShowText(*_title, text); }
    void SetSubtitle(std::string_view text) { ShowText(*_subtitle, text); }
    /// At the other end of the heading, such as what the player can spend.
    void SetNote(std::string_view text) { ShowText(*_note, text); }
    std::string Title() const { return _title->Text(); }
    std::string Subtitle() const { return _subtitle->Text(); }

    Transform& Content() const { return *_scroll->Content(); }
    void ClearContent();
    GamepadScrollController& Scroll() const { return *_scroll; }
    Transform& Footer() const { return *_footer; }

    vaylorn::Button& CloseButton() const { return *_closeButton; }
    ControlEvent<>& CloseClicks() const { return _closeButton->Clicked(); }
    ButtonPromptBar& Prompts() const { return *_prompts; }
    CanvasGroup& Group() const { return *_group; }
    void SetAlpha(float alpha) { _group->SetAlpha(alpha); }

    /// From now on it is no higher than its contents need.
    void HugContent();
    /// Negative when the contents must scroll.
    float SpareHeight() const;

    void Awake() override;
    void LateUpdate() override;

private:
    static void ShowText(Label& label, std::string_view text);

    Ref<Label> _title;
    Ref<Label> _subtitle;
    Ref<Label> _note;
    Ref<GamepadScrollController> _scroll;
    Ref<Transform> _footer;
    Ref<vaylorn::Button> _closeButton;
    Ref<ButtonPromptBar> _prompts;
    Ref<CanvasGroup> _group;

    Service<IGameState> _state{this};
    bool _hugsContent = false;
};

}  // namespace vaylorn
