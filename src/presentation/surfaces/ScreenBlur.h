#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Instance.h"
#include "engine/render/Material.h"
#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

/// Base of what keeps a blurred copy of the picture of the camera beside it. All materials have the copy, as
/// `MaterialPropertyAccessor::BlurredScreen`.
class BlurringFilter : public Component, public CameraFilter {
public:
    FIELDS(Component, Iterations, Downsample, CaptureEnabled, Interval, BlurMaterial)

    /// Passes of the blur.
    int32_t Iterations = 0;
    /// How often the picture's sides are halved before.
    int32_t Downsample = 0;
    bool CaptureEnabled = true;
    /// Seconds from one copy to the next.
    float Interval = 0;
    /// Gives the blur its `Spread`; may be missing.
    Ref<Material> BlurMaterial;

    Texture& Capture() { return _capture; }

    bool WantsPicture() const override;
    void OnCameraPicture(const Texture& picture) override;

protected:
    /// Whether the interval is over since `BeginInterval`.
    virtual bool IsOver() const = 0;
    virtual void BeginInterval() = 0;

private:
    bool IsDue() const { return CaptureEnabled && IsOver(); }
    bool IsPublished() const;
    void TakeCapture(const Texture& picture);

    Texture _capture{256, 256};
    /// The passes go from one to the other.
    std::array<std::unique_ptr<Texture>, 2> _work;
};

/// Goes by game time: while the game is paused, the last copy stays.
class ScreenBlurCapture final : public BlurringFilter {
public:
    FIELDS(BlurringFilter)

    ScreenBlurCapture() { Interval = 0.02f; }

    // Added where there is none.
    static ScreenBlurCapture& ForMainCamera() { return ForComponent(*Camera::Main()); }
    static ScreenBlurCapture& ForComponent(const Component& beside) {
        return beside.Object().GetOrAdd<ScreenBlurCapture>();
    }

protected:
    bool IsOver() const override { return Time::Now() - _lastCaptureTime >= Interval; }
    void BeginInterval() override { _lastCaptureTime = Time::Now(); }

private:
    double _lastCaptureTime = 0;
};

/// Can count its time by frames, so that it goes on while the game is paused.
class CameraBlitEffect final : public BlurringFilter {
public:
    FIELDS(BlurringFilter, UseDeltaTime, _elapsed)

    /// What each frame counts for without `UseDeltaTime`.
    static constexpr float FixedStep = 0.02f;

    bool UseDeltaTime = true;

    CameraBlitEffect() { Interval = 0.5f; }

    // Added where there is none.
    static CameraBlitEffect& Instance() { return For(*Camera::Main()); }
    static CameraBlitEffect& For(const Component& beside) {
        return beside.Object().GetOrAdd<CameraBlitEffect>();
    }

    void Update() override { _elapsed += UseDeltaTime ? Time::Delta() : FixedStep; }

protected:
    bool IsOver() const override { return _elapsed >= Interval; }
    void BeginInterval() override { _elapsed = 0; }

private:
    float _elapsed = 0;
};

/// Shows what lies behind it in the world as through frosted glass, and nothing while no camera blurs. Its
/// material may give it a `Brightness`, a `Magnification` and a `Shift`.
class FrostedPane final : public Graphic {
public:
    FIELDS(Graphic, Inset)

    /// Kept free at its edges, for a panel's round corners.
    float Inset = 0;

    /// Without one, nobody needs a blurred picture.
    static bool IsAnySeen();

protected:
    void Draw(CanvasPainter& painter, const ShownState& state) override;

private:
    Instance<FrostedPane> _instance{*this};
};

}  // namespace vaylorn
