#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

class AgentController;
class AiNavigationGraph;

/// The situation of one agent, as its measures see it. What somebody doesn't know of stays empty.
struct AiMeasureContext {
    AiMeasureContext() = default;
    AiMeasureContext(const Ref<GameObject>& ownObject, const Ref<GameObject>& target)
        : OwnObject(ownObject), Target(target) {}

    Ref<GameObject> OwnObject;
    /// What the agent attends to.
    Ref<GameObject> Target;
    Ref<GameObject> NearestOther;
    /// Finding that takes a look at all agents, and few measures want it: an agent only names itself here.
    Ref<const AgentController> NearestOtherFinder;
    Ref<GameObject> ThirdObject;
    /// The agent itself, where points are judged instead of its own place.
    Ref<GameObject> Judge;
    Ref<AiNavigationGraph> NavigationGraph;

    // Measures set these two to where the objects are, if there are any.

    Vec3F OwnPosition;
    Vec3F TargetPoint;
    Vec3F HomePosition;
    /// Where the agent is: what stands there doesn't block its view.
    std::optional<Vec3F> SightExclusionPoint;

    /// Percent.
    int32_t HealthPercent = 0;
    /// 1: the agent has no ram weapon that is ready.
    float WithoutRam = 0;
    /// 1: the agent has no charge weapon that is ready.
    float WithoutCharge = 0;
    /// 0: the player's vessel goes unnoticed.
    float PlayerNoticed = 0;

    /// `NearestOther`, which is sought when it is first asked for.
    const Ref<GameObject>& FindNearestOther();
};

enum class AiQuantity {
    None = -1,
    TargetDistance = 0,
    TargetToNearestOther = 1,
    TargetToThird = 2,
    /// Degrees between the agent's heading and the target.
    FacingTarget = 3,
    /// Degrees between the target's heading and the agent.
    FacedByTarget = 4,
    /// Percent, as is `OwnHealth`.
    Health = 5,
    /// 1 or 0.
    LineOfSight = 6,
    WithoutRam = 8,
    WithoutCharge = 10,
    TargetToHome = 11,
    PlayerNoticed = 12,
    JudgeFacingTarget = 13,
    JudgeToTarget = 14,
    OwnHealth = 15
};
ENUM_NAMES(AiQuantity, None, TargetDistance, TargetToNearestOther, TargetToThird, FacingTarget, FacedByTarget,
           Health, LineOfSight, WithoutRam, WithoutCharge, TargetToHome, PlayerNoticed, JudgeFacingTarget,
           JudgeToTarget, OwnHealth)

/// One quantity of an agent's situation; as a condition, the values that pass.
struct AiMeasure : Described {
    FIELDS(Described, Kind, Upper, Lower)
    AiQuantity Kind = AiQuantity::TargetDistance;
    /// The bounds belong to the range; -1, also with a fraction, is no bound.
    float Upper = 0;
    float Lower = 0;

    /// A condition that never holds, until somebody gives it a kind.
    static AiMeasure Never();

    float Evaluate(AiMeasureContext& context) const;
    bool InRange(float value) const;
    bool Test(AiMeasureContext& context) const;
    /// True for no measures.
    static bool TestAll(const std::vector<AiMeasure>& measures, AiMeasureContext& context);

    /// Degrees between the object's heading and the way to the point; 0 without an object.
    static float Angle(const Ref<GameObject>& object, Vec3F point);
    static bool HasLineOfSight(Vec3F from, Vec3F to, const std::optional<Vec3F>& exclusion);
    /// Of an agent or of the player's vessel.
    static int32_t HealthPercent(const Ref<GameObject>& object);
};

/// A preference for values near a centre, or with a negative weight, for those away from it.
struct AiWeightedMeasure : AiMeasure {
    FIELDS(AiMeasure, Weight)
    float Weight = 1;

    // The base's bounds say where the centre is and how far away the preference ends.

    float Centre() const { return Upper; }
    float Width() const { return Lower; }

    /// From 0 to the size of the weight.
    float Score(AiMeasureContext& context) const;
    /// The mean by weight, from 0 to 1.
    static float MeanScore(const std::vector<AiWeightedMeasure>& measures, AiMeasureContext& context);
};

/// Multiplies the weight of a tactic, or of a passion, when its condition holds.
struct TacticModifier : Described {
    FIELDS(Described, Factor, Condition)
    int32_t Factor = 1;
    AiMeasure Condition;

    static int32_t Apply(int32_t weight, const std::vector<TacticModifier>& modifiers,
                         AiMeasureContext& context);
};

}  // namespace vaylorn
