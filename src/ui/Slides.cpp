#include "ui/Slides.h"

#include "engine/objects/GameObject.h"

namespace vaylorn {

namespace {

constexpr float slideTime = 0.2f;

template <class Slide>
Tween::Handle GlideTo(Slide& slide, float target, ClockKind clock) {
    return Tween::To<float>([&slide] { return slide.Progress; },
                            [&slide](float way) { slide.Progress = way; }, target, slideTime)
        .Play(slide, clock);
}

}  // namespace

void AnchoredSlide::Update() {
    static_cast<RectTransform&>(GetTransform()).SetAnchoredPosition(Lerp(From, To, Progress));
}

Tween::Handle AnchoredSlide::CreateSlideTween(float target) {
    return GlideTo(*this, target, ClockKind::Real);
}

void RotationSlide::Update() {
    const float angle = Lerp(FromAngle, ToAngle, Progress);
    if (!std::isnan(angle)) GetTransform().Angle = angle;
}

Tween::Handle RotationSlide::CreateRotateTween(float target) {
    return GlideTo(*this, target, ClockKind::Game);
}

}  // namespace vaylorn
