#include "ui/flow/ScreenFader.h"

namespace vaylorn {

/// What one fade does to the screen; all of it ends with the fade, however that comes.
class ScreenFader::Fade {
public:
    explicit Fade(ScreenFader& fader) : _fader(fader), _number(++fader._lastFade) {
        fader._fades[_number] = 0;
        fader._state->IsScreenTransitionRunning = true;
        SetHolding(true);
    }
    Fade(const Fade&) = delete;
    Fade& operator=(const Fade&) = delete;
    ~Fade() {
        if (!_fader) return;
        SetHolding(false);
        SetDarkening(false);
        _fader->_fades.erase(_number);
        _fader->_state->IsScreenTransitionRunning = !_fader->_fades.empty() || _fader->_isCovered;
        // What goes wrong here must not end the program.
        Guarded([this] { return _fader->Describe(); }, [this] { _fader->Show(); });
    }

    void SetCover(float cover) {
        _fader->_fades[_number] = cover;
        _fader->Show();
    }
    void SetHolding(bool isHolding) {
        if (isHolding != _isHolding) _fader->_holds += isHolding ? 1 : -1;
        _isHolding = isHolding;
    }
    void SetDarkening(bool isDarkening) {
        if (isDarkening != _isDarkening) _fader->_darkening += isDarkening ? 1 : -1;
        _isDarkening = isDarkening;
        _fader->_state->IsScreenDarkening = _fader->_darkening > 0;
    }

private:
    Ref<ScreenFader> _fader;
    int32_t _number;
    bool _isHolding = false, _isDarkening = false;
};

void ScreenFader::FadeOutAndIn(float seconds, std::function<void()> covered) {
    RunRoutine(Run(Way::OutAndIn, seconds, std::move(covered)), this, Describe());
}

void ScreenFader::FadeOut(float seconds, std::function<void()> covered) {
    RunRoutine(Run(Way::Out, seconds, std::move(covered)), this, Describe());
}

void ScreenFader::FadeIn(float seconds, std::function<void()> cleared) {
    RunRoutine(Run(Way::In, seconds, std::move(cleared)), this, Describe());
}

Routine ScreenFader::Run(Way way, float seconds, std::function<void()> action) {
    // An action that fails must not leave the player before a black screen.
    const auto act = [&] {
        if (action) Guarded([this] { return Describe(); }, action);
    };
    Fade fade(*this);
    if (way != Way::In) {
        fade.SetDarkening(true);
        const float start = _group->Alpha();
        for (float time = 0; time < seconds; time += Time::UnscaledDelta()) {
            fade.SetCover(Lerp(start, 1, time / seconds));
            co_yield NextFrame();
        }
        fade.SetCover(1);
        // Before the action, which may cover the screen for longer.
        _isCovered = way == Way::Out;
        fade.SetDarkening(false);
        act();
        if (way == Way::Out) co_return;
        fade.SetHolding(false);
    }
    _isCovered = false;
    for (float time = 0; time < seconds; time += Time::UnscaledDelta()) {
        fade.SetCover(1 - time / seconds);
        co_yield NextFrame();
    }
    fade.SetCover(0);
    if (way == Way::In) act();
}

void ScreenFader::Show() {
    float cover = _isCovered ? 1.0f : 0.0f;
    for (const auto& [number, wanted] : _fades) cover = std::max(cover, wanted);
    _group->SetAlpha(cover);
    _group->SetBlocksRays(_isCovered || _holds > 0);
}

void ScreenFader::OnDestroy() {
    if (!_fades.empty() || _isCovered) _state->IsScreenTransitionRunning = _state->IsScreenDarkening = false;
}

}  // namespace vaylorn
