#pragma once

#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"

namespace vaylorn {

/// Tells players with a gamepad how to get to the other of two open panels. Its patch sits at the right edge
/// of the main panel.
class SwapPatch final : public Component {
public:
    FIELDS(Component, _patch, _prompts, _tinted, _panel, _fadeTime)

    void Start() override;
    void Update() override;

private:
    void Fade(bool isWanted);
    void FollowPanel();
    void ShowWhetherAllowed();

    Ref<CanvasGroup> _patch;
    Ref<ButtonPromptBar> _prompts;
    Ref<Graphic> _tinted;
    Ref<RectTransform> _panel;
    float _fadeTime = 0.5f;

    Service<IGameState> _state{this};
};

}  // namespace vaylorn
