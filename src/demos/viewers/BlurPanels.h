#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "presentation/relays/InterfaceRelays.h"
#include "presentation/surfaces/ScreenBlur.h"

namespace vaylorn {

/// Colours at equal distances from 0 to 1, and all between them.
struct Gradient : Described {
    FIELDS(Described, Colours)
    std::vector<Colour> Colours;

    /// White when it has none.
    Colour Evaluate(float place) const;
};

/// A slider and the label that tells its value.
struct TuningRow : Described {
    FIELDS(Described, Slider, Label)
    Ref<vaylorn::Slider> Slider;
    Ref<vaylorn::Label> Label;

    /// Shows the value behind the name, and gives it.
    float Read(const std::string& name, int decimals) const;
};

/// Sliders for the blur of the main camera and for a frosted material.
class BlurCaptureTuningPanel final : public Component {
public:
    FIELDS(Component, Passes, Downsample, Interval, Brightness, Magnification, Tint, Capturing, Swatches,
           Tints, Surface)

    TuningRow Passes, Downsample, Interval, Brightness, Magnification, Tint;
    Ref<Toggle> Capturing;
    /// Show the tint.
    std::vector<Ref<Graphic>> Swatches;
    Gradient Tints;
    Ref<Material> Surface;

    void Start() override { _effect = ScreenBlurCapture::ForMainCamera(); }
    void Update() override;

private:
    Ref<ScreenBlurCapture> _effect;
};

/// Sliders for the shift and the brightness of three frosted materials.
class MaterialTuningPanel final : public Component {
public:
    FIELDS(Component, Shifts, Brightnesses, Surfaces)
    CALLS(Component, Reset)

    std::array<TuningRow, 3> Shifts;
    std::array<TuningRow, 3> Brightnesses;
    std::array<Ref<Material>, 3> Surfaces;

    void Reset();

    void Start() override { Reset(); }
    void Update() override;
};

/// Holds a blur and a frosted material at its values for a long while, whoever else sets them.
class MaterialValuesLoop final : public Component {
public:
    FIELDS(Component, Effect, Iterations, Downsample, Surface, Brightness, Magnification)

    Ref<ScreenBlurCapture> Effect;
    int32_t Iterations = 0;
    int32_t Downsample = 0;
    Ref<Material> Surface;
    float Brightness = 0;
    float Magnification = 0;

    void OnEnable() override { StartRoutine(Hold()); }
    void OnDisable() override { StopRoutines(); }

private:
    Routine Hold();
};

/// Tells in the label beside it all numbers of a graphic's material.
class SurfaceReadout final : public Component {
public:
    FIELDS(Component, Watched)

    Ref<Graphic> Watched;

    void LateUpdate() override;
};

/// Lets a frosted overlay come and go, which stops the time while it is there. It begins paused. Not for the
/// game, where the time has another owner.
class PauseToggle final : public Component, public IViewAction {
public:
    FIELDS(Component, Animator, Caption, PausedText, RunningText, FadeTime)
    CALLS(Component, Toggle, StopTime, ResumeTime)

    static constexpr const char* PausedParameter = "Paused";

    Ref<vaylorn::Animator> Animator;
    Ref<Label> Caption;
    std::string PausedText;
    std::string RunningText;
    /// Real seconds that the overlay needs to come; the time stops then.
    float FadeTime = 0.3f;

    void Toggle();
    void Run() override { Toggle(); }
    void StopTime() { Time::SetScale(0); }
    void ResumeTime() { Time::SetScale(1); }

    void Start() override;
    void OnDestroy() override { ResumeTime(); }

private:
    Routine FollowOverlay();

    bool _isPaused = false;
};

}  // namespace vaylorn
