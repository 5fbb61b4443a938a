#include "presentation/animation/motion/MaterialFrameAnimation.h"

namespace vaylorn {

namespace {

constexpr double secondsForFrame = 0.05;

}  // namespace

void MaterialFrameAnimation::OnEnable() {
    const Ref<Renderer> renderer = Get<Renderer>();
    if (renderer && !Frames.empty()) StartRoutine(ShowFrames(renderer));
}

Routine MaterialFrameAnimation::ShowFrames(Ref<Renderer> renderer) {
    const size_t count = Frames.size();
    // There and back, without showing the ends twice.
    const size_t round = PingPong && count > 1 ? 2 * count - 2 : count;
    for (size_t step = 0;; step = (step + 1) % round) {
        const size_t frame = step < count ? step : round - step;
        renderer->OwnMaterial().Textures[Material::MainTexture].Texture = Frames[frame];
        co_yield Seconds{secondsForFrame};
    }
}

}  // namespace vaylorn
