#pragma once

#include "engine/render/SpriteRenderer.h"
#include "presentation/animation/FrameAnimationManager.h"

namespace vaylorn {

/// A sprite that runs through some pictures. It stands still until somebody resumes it.
class SpriteFrameAnimation final : public Component {
public:
    FIELDS(Component, Frames, FramesPerSecond, RandomStart, PhysicsRateScaled)

    std::vector<Ref<Sprite>> Frames;
    int32_t FramesPerSecond = 25;
    bool RandomStart = false;
    /// The rate belongs to the pace of the physics.
    bool PhysicsRateScaled = false;

    /// Only while it is active.
    void SetFrame(int32_t index);
    /// False while it isn't active.
    bool SetPaused(bool isPaused);

    void Awake() override { _renderer = Get<SpriteRenderer>(); }
    void OnEnable() override;
    void OnDisable() override;

private:
    uint16_t MsPerFrame() const;

    Ref<SpriteRenderer> _renderer;
    /// Where it is registered, if it is.
    Ref<FrameAnimationManager> _manager;
    int32_t _slot = 0;
};

/// Sets off the sprites of its list when it appears.
class FrameAnimationStarter final : public Component {
public:
    FIELDS(Component, Animations)
    CALLS(Component, ResumeAll)

    std::vector<Ref<SpriteFrameAnimation>> Animations;

    void ResumeAll();

    void OnEnable() override { _isDue = true; }
    /// By now all of them are active too.
    void Update() override {
        if (std::exchange(_isDue, false)) ResumeAll();
    }

private:
    bool _isDue = false;
};

}  // namespace vaylorn
