#pragma once

#include "ai/agents/IAgent.h"
#include "ai/minds/AiMeasure.h"
#include "ai/minds/Passion.h"
#include "ai/minds/Tactic.h"
#include "ai/movement/AgentMovementBase.h"
#include "ai/navigation/AiNavNode.h"
#include "engine/physics/Physics.h"

namespace vaylorn {

class AgentDistanceCuller;
class AiLocationRegistry;
class AnimatorParameterDriver;
class ChargeAttackBehaviour;
class DockingAnimatorDriver;
class GameSoundEvents;
class IAgentSpawner;
class ICharacterProvider;
class IQualityRepository;
class IRandomNamePicker;
class IVesselProvider;
class PassionSelector;
class Provocation;
class WrathProvocationManager;
enum class WeaponKind;

/// Whom somebody who kills an agent is known to have beaten: the quality that counts them.
enum class AgentRewardKind { Ships = 200040, Beasts = 200041 };
ENUM_NAMES(AgentRewardKind, Ships, Beasts)

/// What the agent does about things in its way.
struct AgentSteeringState {
    static constexpr float Range = 200;
    static constexpr float Offset = 50;
    static constexpr float AngleScale = 90;

    bool IsActive = false;
    /// Seconds without a break.
    float BlockedTime = 0;
    /// From 0 near the obstacle to 1.
    float Closeness = 0;
};

/// The mind of an agent, a ship or a creature that acts by itself. In each frame it looks at its situation
/// and chooses a tactic against its target, or without one follows a passion; either gives a destination, and
/// the steering turns that into inputs for the next fixed step.
class AgentController final : public AgentMovementBase, public IAgent {
public:
    using DescribedBase = AgentMovementBase;
    FIELDS_DECLARED

    float MaxHealth = 100;
    /// Percent of `MaxHealth`, while there is no target.
    float HealthRegenPerMinute = 20;
    float Health = 0;
    /// Of what it leaves behind; 0 when it leaves nothing.
    int32_t RewardStorylet = 0;
    AgentRewardKind RewardKind = AgentRewardKind::Ships;
    std::vector<Ref<Passion>> Passions;
    std::vector<Ref<Provocation>> Provocations;
    std::vector<Ref<Tactic>> Tactics;

    Ref<AnimatorParameterDriver> AnimatorDriver;
    Ref<GameSoundEvents> SoundEvents;
    Ref<DockingAnimatorDriver> NameLabel;
    /// 0 for none.
    int32_t NameKind = 0;

    // Switched off while the agent sleeps, and the last one when it dies.

    Ref<Component> DormantPartBehaviour;
    Ref<GameObject> DormantChild;
    Ref<Component> DormancyBehaviour;

    // What the agent is about.

    /// What it attacks.
    Ref<GameObject> Target;
    Ref<Tactic> CurrentTactic;
    Ref<Passion> CurrentPassion;
    /// Where the passion leads.
    Ref<AiNavNode> GoalNode;
    Vec3F Destination = {1000, 0, 0};
    /// Degrees, or one of the two below.
    float Heading = 0;
    static constexpr float FaceDestination = std::numeric_limits<float>::max();
    static constexpr float KeepHeading = -FaceDestination;
    /// The player is far away.
    bool IsDormant = false;
    /// The chain of tactics has come to one that rams.
    bool InRamTactic = false;

    void Awake() override;
    void Start() override;
    void Update() override;
    void FixedUpdate() override;
    void OnCollisionEnter(const Collision& collision) override;
    void OnDestroy() override;

    /// Nothing while scenes are being swapped.
    void SetTarget(const Ref<GameObject>& target);
    /// The one that brought the agent; its object ends with the agent.
    void SetOwner(const Ref<AgentDistanceCuller>& owner);
    /// Who has provoked the agent.
    WrathProvocationManager& GetConfiguredCompanion();
    ChargeAttackBehaviour& GetChargeBehaviour();
    /// Empty when the agent is alone in the world.
    Ref<GameObject> NearestOtherAgent() const;

    void Fire(bool isPrimary) override;
    /// A ram weapon hits the first that the agent runs into.
    void OnContact(Collider& other);
    void TakeDamage(float amount, Vec2F impulse, const Ref<Component>& source) override;
    /// Percent, without fractions.
    int32_t GetPercent() const;
    void Despawn() override;

    float CurrentHealth() const override { return Health; }
    bool IsAsleep() const override { return IsDormant; }
    const AiMeasureContext* GetLastContext() const override;
    void FireWhileCharging(const Ref<GameObject>& target) override;

protected:
    void UpdatePresentation() override;

private:
    Routine StartUp();
    /// Screens, pauses and changes of scenes stop all agents.
    bool IsHeldBack() const;
    void UpdateDormancy();
    void SetDormant(bool isDormant);
    void ShowName();
    void ShowNameLabel();
    void LeavePlace();
    AiMeasureContext Situation(const Ref<GameObject>& target) const;
    AiMeasureContext SituationWithWeapons(const Ref<GameObject>& target) const;

    // The player's vessel knows how many agents are engaged with it.

    bool TargetsPlayer() const;
    void UpdateEngagement();
    void SetEngaged(bool isEngaged);

    // Tactics.

    void Fight();
    Ref<Tactic> SelectTactic(AiMeasureContext& context);
    Ref<Tactic> ChooseTactic(AiMeasureContext& context);
    bool IsTacticOver() const;
    void Navigate(const AiMeasureContext& context);
    /// False while the agent and its target are near where they were last time.
    bool RefreshCandidates(Vec3F target);
    Ref<AiNavNode> ChooseNode(const AiMeasureContext& situation) const;
    void SetRoute(const AiRoute& route);

    // Passions.

    void FollowPassion();
    bool IsGoalReached() const;
    void CompletePassion();
    void ChooseDestination();
    void StayHere();

    // Steering.

    void SteerToTarget();
    float TurnTowards(float heading) const;
    /// How much of the vector lies along the agent's own axis; nothing when it leads elsewhere.
    float AxisComponent(Vec2F v, Vec2F localAxis) const;
    void AvoidObstacles();
    CastHit NearestObstacle(Vec2F bow, float reach, const CastHit& zone) const;
    void LeaveZone(const Collider& zone);
    void Evade(Vec2F obstacle);

    // Weapons.

    void MountWeapon(bool isPrimary);
    const Ref<AgentWeapon>& WeaponOf(bool isPrimary) const {
        return isPrimary ? PrimaryWeapon : SecondaryWeapon;
    }
    void UseWeapons(AiMeasureContext& context);
    void TryFire(bool isPrimary, AiMeasureContext& context);
    void PrepareToRam(Vec2F target);
    /// 1 when the agent has no weapon of the kind, or a busy one.
    float IsWithout(WeaponKind kind) const;

    // Health.

    void Regenerate();
    void UpdateDamageStage(float fraction);
    void Die();
    void DropReward();

    Service<AiLocationRegistry> _locations{this};
    Service<TacticSelector> _tacticSelector{this};
    Service<PassionSelector> _passionSelector{this};
    Service<IVesselProvider> _vessels{this};
    Service<ICharacterProvider> _characters{this};
    Service<IQualityRepository> _qualities{this};
    Service<IAgentSpawner> _spawner{this};
    Service<IRandomNamePicker> _names{this};

    Ref<AgentDistanceCuller> _owner;
    Ref<WrathProvocationManager> _wrath;
    Ref<ChargeAttackBehaviour> _charge;
    std::string _name;
    bool _isStarted = false;
    bool _isNameShown = false;
    bool _isNameLabelShown = false;
    bool _isEngaged = false;
    float _playerDistanceSquared = std::numeric_limits<float>::max();
    /// Who hurt the agent last, but for itself, its own pack and what has no master.
    Ref<AgentMovementBase> _lastAttacker;

    float _tacticTimer = 0;
    /// The next tactic of the chain rams.
    bool _isAboutToRam = false;
    /// Only the first hit of a chain counts.
    bool _hasRammed = false;
    std::optional<AiMeasureContext> _lastContext;

    /// Waypoints between the agent and its target, and the best of them, as of when both were in these
    /// places.
    AiRoute _candidates;
    Ref<AiNavNode> _bestNode;
    Vec3F _candidatesOwnPlace;
    Vec3F _candidatesTargetPlace;
    /// The destination is the end of the way.
    bool _isOnFinalApproach = false;

    Ref<AiNavNode> _currentNode;
    Vec3F _currentNodeSoughtAt;
    /// How long the passion has led nowhere.
    float _timeAtLoss = 0;

    AgentSteeringState _steering;
    /// The agent holds its place.
    bool _isThrustSuppressed = false;
};

}  // namespace vaylorn
