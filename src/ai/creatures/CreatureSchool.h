#pragma once

#include "ai/agents/IAgent.h"
#include "ai/creatures/SchoolCreature.h"
#include "presentation/animation/SpriteFrameAnimation.h"
#include "state/IGameState.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// A swarm of small creatures around a point. It sleeps while the agent beside it is far away, and rests
/// below a screen.
class CreatureSchool final : public Component {
public:
    FIELDS(Component, Template, ReplacementTemplate, Count, Radius, Centre, PointOfInterest)
    CALLS(Component, ScatterAll, ReplaceAll)

    /// What each is a copy of. One that stands in the scene is gone once the school is there.
    Ref<GameObject> Template;
    Ref<GameObject> ReplacementTemplate;
    int32_t Count = 0;
    float Radius = 0;
    Ref<Transform> Centre;
    /// What they look at; may be missing.
    Ref<Transform> PointOfInterest;

    void ScatterAll();
    /// One after the other becomes something else.
    void ReplaceAll() { StartRoutine(Replace()); }

    void Start() override;
    /// Sprites that were switched off come back standing still.
    void OnEnable() override { _areAnimationsPaused = true; }
    void Update() override;

private:
    void ResumeAnimations();
    void FallAsleep();
    Routine Replace();

    Service<IGameState> _state{this};
    Service<IVesselProvider> _vessels{this};
    Ref<IAgent> _agent;
    std::vector<Ref<SchoolCreature>> _creatures;
    std::vector<Ref<SpriteFrameAnimation>> _animations;
    bool _areAnimationsPaused = true;
    bool _isAsleep = false;
};

}  // namespace vaylorn
