#pragma once

#include "ai/minds/Provocation.h"
#include "engine/base/Scratch.h"
#include "engine/objects/Component.h"

namespace vaylorn {

class AgentController;
class AgentMovementBase;
class AiLocationRegistry;
class ICharacterProvider;
class IGameConfiguration;
class IGameState;
class IQualityRepository;
class ITickSource;
class IVesselProvider;
class ProvocationView;

/// What an agent holds against whom. Who has provoked it most becomes its target; its pack joins in.
class WrathProvocationManager final : public Component {
public:
    FIELDS(Component)

    /// By actor, in the order in which they first provoked the agent.
    using Counts = Dictionary<Ref<GameObject>, int32_t>;

    void Provoke(const Ref<AgentMovementBase>& provoker, ProvocationKind kind, int32_t multiplier = 1);
    void ProvokeByDamage(float amount, const Ref<AgentMovementBase>& provoker);
    /// The other one met the agent.
    void ProvokeByContactFrom(const Ref<AgentMovementBase>& provoker) {
        Provoke(provoker, ProvocationKind::ContactFrom);
    }
    /// The agent met the other one, which may mind too.
    void ProvokeByContact(const Ref<AgentMovementBase>& provoker);
    void ProvokeByCollision(const Ref<AgentMovementBase>& provoker) {
        Provoke(provoker, ProvocationKind::Collision);
    }
    /// An increase counts in full as long as the cap is not yet reached.
    void AddProvocation(const Ref<GameObject>& actor, int32_t amount, int32_t cap);
    /// One of its own pack has hit the agent, which it wasn't fighting.
    bool IsQuarrelInPack(const Ref<AgentMovementBase>& attacker) const;
    /// Before the agent dies.
    void OnKilled(const Ref<AgentMovementBase>& killer);

    const Counts& Provocations() const { return _provocations; }
    float GetPlayerProvocation() const;

    void Awake() override;
    void Update() override;

private:
    using Visited = Scratch<const WrathProvocationManager*>;

    /// A provocation uses its kind up for some time.
    bool TryUse(ProvocationKind kind);
    /// Now and then: who is near, and what for.
    void EvaluatePresence();
    void Judge(const Provocation& provocation, AgentMovementBase& actor);
    bool ForgetsPlayer(const Ref<GameObject>& player);

    void UpdateWrath();
    void ChooseTarget();
    /// Goes for the target of those who fight nearby.
    void JoinAllies();
    void RecruitPack();
    /// The agent itself, or one of those beside whom it fights.
    bool HasGrudge(const Ref<GameObject>& target, Visited& visited) const;
    void UpdateIndicator();

    Ref<GameObject> PlayerVessel() const;
    bool IsIgnored(const Ref<GameObject>& actor) const;
    int32_t CountOf(const Ref<GameObject>& actor) const;
    float DistanceTo(const Component& other) const;
    AiMeasureContext ContextFor(const AgentMovementBase& provoker) const;

    Service<ITickSource> _ticks{this};
    Service<IVesselProvider> _vessels{this};
    Service<IQualityRepository> _qualities{this};
    Service<ICharacterProvider> _characters{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Service<AiLocationRegistry> _locations{this};

    Ref<AgentController> _agent;
    Counts _provocations;
    /// In seconds of game time.
    std::map<ProvocationKind, double> _cooldownEnds;
    std::vector<Ref<AgentController>> _allies;
    /// From 0 to 1; what is shown follows the aim slowly.
    float _shownWrath = 0;
    float _aimedWrath = 0;
    Ref<ProvocationView> _indicator;
};

}  // namespace vaylorn
