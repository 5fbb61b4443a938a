#pragma once

#include "ai/minds/AiMeasure.h"
#include "ai/movement/AgentMovementBase.h"
#include "engine/base/Scratch.h"

namespace vaylorn {

/// A turret on an agent: it aims at whoever has provoked the agent most, among those in its reach, and fires
/// by itself.
class AgentWeaponMount final : public Component {
public:
    FIELDS_DECLARED
    CALLS(Component, FireNow)

    // Prefabs, until the mount has started.

    Ref<AgentWeapon> Weapon;
    std::vector<Ref<CountdownTimer>> Abilities;

    Ref<AgentMovementBase> Agent;
    /// The part that turns.
    Ref<Transform> Turret;
    /// Where it points when there is nobody to aim at; by default, to the mount.
    Ref<Transform> RestTarget;
    /// The greater, the slower it turns: in a second, by 360 / `TurnTime` times what it is off.
    float TurnTime = 1;

    /// Wherever it points, unless it is still busy with the last time.
    void FireNow();

    void Start() override;
    void Update() override;

private:
    struct TargetCandidate {
        Ref<GameObject> Target;
        int32_t ProvocationCount = 0;
        float Distance = 0;
        float Angle = 0;
    };

    /// Those who have provoked the agent enough, in the order in which they began.
    Scratch<TargetCandidate> FindCandidates() const;
    Ref<GameObject> ChooseTarget(const std::vector<TargetCandidate>& candidates) const;
    void TurnTowards(Vec3F point);
    void TryFire(AiMeasureContext context);

    Service<IGameConfiguration> _configuration{this};
    /// Whom it aims at; the player, when there is nobody in reach.
    std::string _targetSide;
};

}  // namespace vaylorn
