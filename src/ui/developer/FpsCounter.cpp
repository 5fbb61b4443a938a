#include "ui/developer/FpsCounter.h"

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr float playableRate = 10;
constexpr float smoothRate = 30;

}  // namespace

Colour FpsCounter::ColourOf(float framesPerSecond) {
    if (framesPerSecond < playableRate) return {1, 0, 0, 1};
    return framesPerSecond < smoothRate ? Colour{1, 1, 0, 1} : Colour{0, 1, 0, 1};
}

void FpsCounter::Start() {
    _text = Get<Label>();
    _timeLeft = UpdateInterval;
    if (_text) return;
    Log::Warning(Describe() + " has no label to write into");
    SetEnabled(false);
}

void FpsCounter::Update() {
    // A game that stands still has no rate.
    if (Time::Delta() <= 0) return;
    _timeLeft -= Time::Delta();
    _accumulated += Time::Scale() / Time::Delta();
    ++_frames;
    if (_timeLeft > 0) return;

    const float rate = _accumulated / static_cast<float>(_frames);
    _text->SetText(ToText(rate, 1) + " fps");
    _text->SetColour(ColourOf(rate));
    _timeLeft = UpdateInterval;
    _accumulated = 0;
    _frames = 0;
}

}  // namespace vaylorn
