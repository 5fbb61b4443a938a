#pragma once

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"

namespace vaylorn {

/// Sets off an animation when the player comes, and has it ready again whenever it is switched on.
class AnimatorRestart final : public Component {
public:
    FIELDS(Component, Animator, TriggerName)
    CALLS(Component, Restart)

    Ref<vaylorn::Animator> Animator;
    std::string TriggerName;

    void Restart() { Animator->Rebind(); }

    void OnEnable() override { Restart(); }
    void OnTriggerEnter(Collider& other) override;
};

class AnimatorIntSetter final : public Component {
public:
    FIELDS(Component, Animator)
    CALLS(Component, Set)

    static constexpr const char* Parameter = "Stage";

    Ref<vaylorn::Animator> Animator;

    void Set() {
        if (Animator) Animator->SetInteger(Parameter, 1);
    }
};

/// A switch on an object, for `TriggerFlagRelay` to read and to set.
class SceneFlag final : public Component {
public:
    FIELDS(Component, _isSet, _shown)

    bool IsSet() const { return _isSet; }
    void Set(bool isSet) {
        _isSet = isSet;
        if (_shown) _shown->SetActive(isSet);
    }

    void Start() override { Set(_isSet); }

private:
    bool _isSet = false;
    /// Active while it is set; may be missing.
    Ref<GameObject> _shown;
};

/// Keeps a flag set while something whose own flag is set is in its area.
class TriggerFlagRelay final : public Component {
public:
    FIELDS(Component, Target)

    Ref<SceneFlag> Target;

    void OnTriggerEnter(Collider& other) override { Relay(other, true); }
    void OnTriggerExit(Collider& other) override { Relay(other, false); }

private:
    void Relay(const Collider& other, bool isInside) const;
};

/// Colours the sprites on its object and below.
class AmbientTintReceiver final : public Component {
public:
    FIELDS(Component)

    void ApplyTint(Colour tint) const;
};

/// Hands on the colour of the light that is everywhere, as it is while the player is in its area.
class AmbientTintTrigger final : public Component {
public:
    FIELDS(Component, Receiver, CapturedColour)

    Ref<AmbientTintReceiver> Receiver;
    Colour CapturedColour;

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnCollisionEnter(const Collision& collision) override;
};

/// Scenery that is not there for a captain who has seen behind it. It decides once.
class HideByQuality final : public Component {
public:
    FIELDS(Component)

    void Update() override;

private:
    Service<IKnownQualities> _known{this};
    Service<ICharacterProvider> _characters{this};
    bool _isChecked = false;
};

/// Switches on a component that looks right only where colours are mixed as they are stored.
class GammaOnlyBehaviour final : public Component {
public:
    FIELDS(Component, Behaviour)

    /// None of the painters does.
    static constexpr bool MixesLinearly = false;

    Ref<Component> Behaviour;

    void Start() override { Behaviour->SetEnabled(!MixesLinearly); }
};

/// A number that outlives the scenes, until a file asks for it to begin anew.
class StaticValueReset final : public Component {
public:
    FIELDS(Component)
    CALLS(Component, Reset)

    static inline int32_t Value = 0;

    static void ResetStatic() { Value = 0; }
    void Reset() { ResetStatic(); }
};

}  // namespace vaylorn
