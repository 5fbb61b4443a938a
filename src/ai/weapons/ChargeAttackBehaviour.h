#pragma once

#include "ai/movement/AgentMovementBase.h"

namespace vaylorn {

class AnimatorParameterDriver;
class GameSoundEvents;

/// Runs an agent into its target: it turns there and slows down, winds up, and dashes with the settings of
/// its charge weapon. The agent ticks it in every frame, and tells it what it collides with.
class ChargeAttackBehaviour final : public Component {
public:
    FIELDS(Component)

    void Init(AgentMovementBase& agent);
    void Begin(const Ref<AgentWeapon>& weapon, const Ref<GameObject>& target);
    void Tick(float delta);
    void OnContact(const Collision& collision);
    /// The agent moves as it did before.
    void End();

    bool IsActive() const { return _state != State::Idle; }

private:
    enum class State { Idle, ClosingIn, WindingUp, Charging };
    /// What the charge changes in the agent.
    struct Motion {
        float MaxSpeed = 0;
        float MaxForwardInput = 0;
        float AngularThrust = 0;
    };

    Routine WindUp(float seconds);
    void Charge(float delta);
    void Hit(AgentMovementBase& receiver);
    void Miss();
    void Move(const Motion& motion);
    /// Degrees to turn clockwise until the agent faces the target.
    float HeadingError() const;
    void Animate(const Ref<Component>& marker, const char* trigger) const;

    Ref<AgentMovementBase> _agent;
    Ref<GameSoundEvents> _sounds;
    Ref<AnimatorParameterDriver> _animator;
    State _state = State::Idle;
    Ref<AgentWeapon> _weapon;
    Ref<GameObject> _target;
    Motion _usual;
    float _timeLeft = 0;
    RoutineHandle _windUp;
};

}  // namespace vaylorn
