#include "presentation/animation/SpriteFrameAnimation.h"

#include "engine/base/Random.h"

namespace vaylorn {

namespace {

/// The physics step for which the rate of scaled animations was made.
constexpr double usualStepSeconds = 0.016;

}  // namespace

uint16_t SpriteFrameAnimation::MsPerFrame() const {
    int64_t rate = FramesPerSecond;
    if (PhysicsRateScaled) rate *= 2 * RoundToInt(Time::FixedDelta() / usualStepSeconds);
    return static_cast<uint16_t>(1000 / std::clamp<int64_t>(rate, 1, 1000));
}

void SpriteFrameAnimation::OnEnable() {
    if (Frames.empty()) return;
    const auto count = static_cast<uint16_t>(Frames.size());
    const int32_t start = RandomStart ? GameRandom::Shared().Next(count) : 0;
    const uint16_t period = MsPerFrame();
    _manager = FrameAnimationManager::Instance();
    _slot = _manager->Register({.Owner = *this,
                                .FrameCount = count,
                                .CurrentFrame = static_cast<uint16_t>(start),
                                .RemainingMs = period,
                                .MsPerFrame = period,
                                .IsPaused = true});
}

void SpriteFrameAnimation::OnDisable() {
    if (_manager) _manager->Unregister(_slot);
    _manager = nullptr;
}

void SpriteFrameAnimation::SetFrame(int32_t index) {
    if (_manager && _renderer && index < std::ssize(Frames))
        _renderer->Sprite = Frames[static_cast<size_t>(index)];
}

bool SpriteFrameAnimation::SetPaused(bool isPaused) {
    if (!_manager) return false;
    _manager->SetPaused(_slot, isPaused);
    return true;
}

void FrameAnimationStarter::ResumeAll() {
    for (const Ref<SpriteFrameAnimation>& animation : Animations) {
        if (animation) animation->SetPaused(false);
    }
}

}  // namespace vaylorn
