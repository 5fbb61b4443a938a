#pragma once

#include "chart/libraries/FixedTexts.h"
#include "engine/ui/CanvasGroup.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// One message of the roll; without texts it is a gap.
class MessageLineView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _text, _spacer, _titleSize, _titleColour)

    void Setup(const std::string& title, const std::string& body);

private:
    Ref<Label> _text;
    Ref<GameObject> _spacer;
    /// As a part of the body's.
    float _titleSize = 1.25f;
    Colour _titleColour = {1, 0.97f, 0.79f, 1};
};

/// The end titles: fade in, roll up the screen and fade out. Lines that have left the screen come back as
/// later ones. Stands still while the game is paused.
class MessageTickerView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _group, _fadeTime, _container, _mouseOnly, _prompts, _speed, _fastFactor, _gap,
           _endWait)

    /// `finished` runs once, when the roll has faded out.
    void Play(std::function<void()> finished);
    void SetFastForward(bool isFast) { _isFast = isFast; }
    void BeginFadeOut() { Enter(Phase::FadingOut); }
    const Ref<ButtonPromptBar>& Prompts() const { return _prompts; }

    void Update() override;

private:
    enum class Phase { FadingIn, Rolling, Waiting, FadingOut, Over };

    void Enter(Phase phase);
    /// Whether the fade has ended.
    bool FadeTo(float alpha);
    void Roll();
    void PlaceNext(float height);

    Ref<CanvasGroup> _group;
    float _fadeTime = 0.1f;
    Ref<RectTransform> _container;
    Ref<GameObject> _mouseOnly;
    Ref<ButtonPromptBar> _prompts;
    /// In pixels a second of a screen that is 1080 high.
    float _speed = 100;
    float _fastFactor = 5;
    float _gap = 40;
    float _endWait = 0.6f;

    Service<IGameState> _state{this};
    std::vector<TextPair> _messages;
    size_t _next = 0;
    /// From the top down.
    std::deque<Ref<MessageLineView>> _lines;
    std::vector<Ref<MessageLineView>> _free;
    std::function<void()> _finished;
    Phase _phase = Phase::Over;
    double _phaseStart = 0;
    bool _isFast = false;
};

}  // namespace vaylorn
