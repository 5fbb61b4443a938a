#pragma once

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"

namespace vaylorn {

// What buttons and animations of a prefab call by name.

/// Has one of two components at work, and hides a picture with the first.
class ComponentModeSwitch final : public Component {
public:
    FIELDS(Component, _whenOn, _whenOff, _picture)
    CALLS(Component, SetMode)

    void SetMode(bool isOn) {
        if (_whenOn) _whenOn->SetEnabled(isOn);
        if (_whenOff) _whenOff->SetEnabled(!isOn);
        if (_picture) _picture->SetEnabled(!isOn);
    }

private:
    Ref<Component> _whenOn;
    Ref<Component> _whenOff;
    /// Left out, it stays.
    Ref<Component> _picture;
};

/// Hands itself to whoever asks, and goes when it is told to.
class SelfDestroyingCallbackItem final : public Component {
public:
    FIELDS(Component)
    CALLS(Component, DestroySelf)

    using Callback = std::function<void(SelfDestroyingCallbackItem&)>;

    void NotifySelf(const Callback& callback) {
        if (callback) callback(*this);
    }
    static void NotifyEach(const std::vector<Ref<SelfDestroyingCallbackItem>>& items,
                           const Callback& callback) {
        for (const Ref<SelfDestroyingCallbackItem>& item : items) item->NotifySelf(callback);
    }
    void DestroySelf() { World::Get().Destroy(Object()); }
};

/// Turns the animator beside it on, and off again.
class AnimatorBoolToggle final : public Component {
public:
    FIELDS(Component, _parameter)
    CALLS(Component, Toggle)

    void Toggle() {
        Animator& animator = *Get<Animator>();
        animator.SetBool(_parameter, !animator.GetBool(_parameter));
    }

private:
    std::string _parameter = "On";
};

/// Takes back, once, a scale that only shapes the object until it is ready.
class LocalScaleReset final : public Component {
public:
    FIELDS(Component)
    CALLS(Component, Reset)

    void Reset() {
        if (!std::exchange(_isDone, true)) GetTransform().Scale = {1, 1, 1};
    }

private:
    bool _isDone = false;
};

/// Plays one of its clips on the source beside it.
class RandomClipPlayer final : public Component {
public:
    FIELDS(Component, _clips)
    CALLS(Component, Play)

    void Play() {
        AudioSource& source = *Get<AudioSource>();
        source.Clip = _random->PickOne(_clips);
        source.Play();
    }

private:
    std::vector<Ref<AudioClip>> _clips;

    Service<IRandomSource> _random{this};
};

}  // namespace vaylorn
