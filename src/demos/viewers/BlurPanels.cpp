#include "demos/viewers/BlurPanels.h"

#include "presentation/surfaces/MaterialPropertyAccessor.h"

namespace vaylorn {

namespace {

using Properties = MaterialPropertyAccessor;

constexpr std::array<float, 3> firstShifts = {0, 5, 50};
constexpr std::array<float, 3> firstBrightnesses = {0, 0.2f, -0.25f};
constexpr int32_t heldFrames = 10000;

}  // namespace

Colour Gradient::Evaluate(float place) const {
    if (Colours.empty()) return {};
    const float exact = Clamp01(place) * static_cast<float>(Colours.size() - 1);
    const auto before = static_cast<size_t>(TruncateToInt(exact));
    return Lerp(Colours[before], Colours[std::min(before + 1, Colours.size() - 1)],
                exact - static_cast<float>(before));
}

float TuningRow::Read(const std::string& name, int decimals) const {
    Label->SetText(name + ": " + ToText(Slider->Value(), decimals));
    return Slider->Value();
}

void BlurCaptureTuningPanel::Update() {
    _effect->Iterations = TruncateToInt(Passes.Read("Passes", 0));
    _effect->Downsample = TruncateToInt(Downsample.Read("Halvings", 0));
    _effect->Interval = Interval.Read("Interval", 2);
    _effect->CaptureEnabled = Capturing->IsOn();

    Tint.Label->SetText(Tint.Slider->Value() == 0 ? "No tint" : "Tinted");
    const Colour tint = Tints.Evaluate(Tint.Slider->Value());
    for (const Ref<Graphic>& swatch : Swatches) swatch->SetColour(tint);
    Properties::Tint.Set(Surface, tint);
    Properties::Brightness.Set(Surface, Brightness.Read("Brightness", 2));
    Properties::Magnification.Set(Surface, Magnification.Read("Magnification", 2));
}

void MaterialTuningPanel::Reset() {
    for (size_t i = 0; i < Surfaces.size(); ++i) {
        Shifts[i].Slider->SetValue(firstShifts[i]);
        Brightnesses[i].Slider->SetValue(firstBrightnesses[i]);
    }
}

void MaterialTuningPanel::Update() {
    for (size_t i = 0; i < Surfaces.size(); ++i) {
        Properties::Shift.Set(Surfaces[i], Shifts[i].Read("Shift", 2));
        Properties::Brightness.Set(Surfaces[i], Brightnesses[i].Read("Brightness", 2));
    }
}

Routine MaterialValuesLoop::Hold() {
    for (int32_t frame = 0; frame < heldFrames; ++frame) {
        Effect->Iterations = Iterations;
        Effect->Downsample = Downsample;
        Properties::Brightness.Set(Surface, Brightness);
        Properties::Magnification.Set(Surface, Magnification);
        co_yield NextFrame();
    }
}

void SurfaceReadout::LateUpdate() {
    std::string text;
    for (const auto& [name, number] : Watched->Surface()->Numbers)
        text += name + " " + ToText(number, 0) + "\n";
    Get<Label>()->SetText(text);
}

void PauseToggle::Start() {
    CameraBlitEffect& blur = CameraBlitEffect::Instance();
    blur.Interval = CameraBlitEffect::FixedStep;
    blur.UseDeltaTime = false;
    Toggle();
}

void PauseToggle::Toggle() {
    _isPaused = !_isPaused;
    Animator->SetBool(PausedParameter, _isPaused);
    Caption->SetText(_isPaused ? PausedText : RunningText);
    StopRoutines();
    StartRoutine(FollowOverlay());
}

Routine PauseToggle::FollowOverlay() {
    ResumeTime();
    if (!_isPaused) co_return;
    for (float elapsed = 0; elapsed < FadeTime; elapsed += Time::UnscaledDelta()) co_yield NextFrame();
    StopTime();
}

}  // namespace vaylorn
