#pragma once

#include "ai/movement/Handling.h"
#include "chart/IGameConfiguration.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Effector.h"
#include "state/IGameState.h"

namespace vaylorn {

class ActorTag;
class AgentWeapon;
class AiNavigationGraph;
class AiNavNode;
class CountdownTimer;
class VesselHeatSupplyTicker;
struct ChanceEffects;

/// A force field that an actor is in.
struct EffectorContact {
    Ref<vaylorn::Collider> Collider;
    Ref<vaylorn::Effector> Effector;
};

/// What all actors on the water have in common, the player's vessel and the agents: a few inputs that become
/// forces on a body, weapons, and the currents that carry them or hold them up. The derived class writes the
/// inputs and calls `ApplyThrust` once in each fixed step.
class AgentMovementBase : public Component, public Handling {
public:
    FIELDS_DECLARED

    /// Angular drag without a turn, as a multiple of `AngularDrag`.
    static constexpr float IdleAngularDragMultiplier = 2;

    /// On the same object, unless a file names another one.
    Ref<RigidBody> Body;
    bool IsInitialised = false;
    /// In a provoking zone of an agent.
    bool InAgentLayerZone = false;

    // What the actor is to do in the next fixed step.

    /// Impulse forwards.
    float ForwardInput = 0;
    /// -1, 0 or 1; 1 turns clockwise.
    float TurnInput = 0;
    bool StrafeLeft = false;
    bool StrafeRight = false;
    /// Impulse to the right, with `UseLateralImpulse`.
    float LateralInput = 0;

    // How it moves, beside its `Handling`.

    bool UseLateralImpulse = false;
    /// Strafing keeps to the speed limit too.
    bool ClampSpeedWhileStrafing = false;
    float StrafeLeftFactor = 1;
    float StrafeRightFactor = 1;
    /// Moves like an agent without being one.
    bool AiSteered = false;

    /// How hot the lateral thrusters are.
    float LateralGauge = 0;
    bool LateralLocked = false;

    /// After the last fixed step.
    Vec3F LastVelocity;
    /// Along the heading.
    float ForwardSpeed = 0;

    std::vector<Ref<ActorTag>> Tags;
    Ref<AgentWeapon> PrimaryWeapon;
    Ref<AgentWeapon> SecondaryWeapon;
    bool PrimaryBlocked = false;
    bool SecondaryBlocked = false;
    /// Prefabs, until the actor has started.
    std::vector<Ref<CountdownTimer>> Abilities;
    /// Deployed when the actor dies.
    Ref<CountdownTimer> DeathAttachment;
    /// Takes the heat of the weapons; agents have none.
    VesselHeatSupplyTicker* HeatSink = nullptr;
    /// The shooter's own side, `tags::Player` or `tags::Agent`.
    std::string OwnerTag;

    /// Where the actor is registered.
    Ref<AiNavigationGraph> NavigationGraph;
    std::vector<EffectorContact> EffectorContacts;
    /// Solid ones only; see `RefreshColliders`.
    std::vector<Ref<Collider>> OwnColliders;
    bool IsDead = false;
    /// Where it was spawned.
    Vec3F HomePosition;

    void Awake() override;
    void Start() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    /// Only a full deflection turns.
    void SetInput(float turn, float forward);
    /// The fixed step.
    void ApplyThrust(bool allowTurning);
    void ApplyBodySettings();
    virtual void AddImpulse(Vec2F force);
    /// The impulse is a push; there may be no source.
    virtual void TakeDamage(float amount, Vec2F impulse, const Ref<Component>& source);
    /// What the weapons and mines that hit an actor do to its character.
    virtual void ApplyChanceEffects(const std::vector<ChanceEffects>&) {}

    /// Not while the actor is dead, nor a weapon that is blocked or busy.
    virtual void Fire(bool isPrimary);
    void FirePrimary();
    void FireSecondary();
    virtual void NotifyHeatVented() {}
    virtual void NotifyCooling() {}

    /// Leaves the graph where the actor was.
    void SetNavigationGraph(const Ref<AiNavigationGraph>& graph);
    void LeaveNavigationGraph();
    const Ref<AiNavigationGraph>& GetNavigationGraph() const { return NavigationGraph; }
    virtual Ref<AiNavNode> FindCurrentNode();

    /// After the actor's parts have changed. Currents act only on solid colliders that it knows.
    void RefreshColliders();
    /// Degrees off the heading, 0 to 180.
    float AngleTo(const Transform& target) const;
    /// 1 when the direction leads to the right, -1 to the left, 0 straight on or back.
    float SideOf(Vec3F direction) const;

    void Present() { UpdatePresentation(); }
    virtual void OnFrame() {}
    virtual void Despawn();

protected:
    /// Shows what the actor is doing: animations, sounds.
    virtual void UpdatePresentation() = 0;
    virtual float GetMinAngularThrustFactor() const { return MinAngularThrustFactor; }
    /// How much the currents add to `MaxSpeed`, or take away. Forgets those that no longer touch the actor.
    virtual float GetEffectorInfluence(Vec3F moveDirection, Vec3F position);

    IGameState& GameState() const { return *_gameState; }
    IGameConfiguration& Configuration() const { return *_configuration; }

private:
    bool IsAgentSteered() const;
    void Turn();
    void Strafe(bool isAgent);
    void UpdateLateralGauge(bool isAgent);
    void ClampSpeed(bool isAgent, float limit);
    void EnterProvokingZone(const Collider& zone);

    Service<IGameState> _gameState{this};
    Service<IGameConfiguration> _configuration{this};
};

}  // namespace vaylorn
