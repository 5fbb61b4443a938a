#pragma once

#include "engine/animation/AnimationClip.h"

namespace vaylorn {

/// One test of a parameter: "Open", "!Open", "Level > 2", and so with <, = and !=.
struct AnimationCondition {
    enum class Test { Above, Below, Equal, Unequal };

    size_t Parameter = 0;
    Test Kind = Test::Unequal;
    double Value = 0;

    bool Holds(double parameter) const;
};

/// A way to another state.
class AnimationTransition : public Described {
public:
    FIELDS(Described, To, When, After)

    std::string To;
    /// All must hold. The triggers among them are taken back when the way is gone.
    std::vector<std::string> When;
    /// How much of the state must have passed: 1 is all of it. Left out, the way is open at once, or at the
    /// state's end when there are no conditions.
    std::optional<float> After;

    // What these mean in the graph.
    size_t Target = 0;
    std::vector<AnimationCondition> Conditions;
};

class AnimationState : public AnimationClip {
public:
    FIELDS(AnimationClip, Speed, SpeedParameter, PositionParameter, Transitions)

    float Speed = 1;
    /// Multiplies the speed.
    std::string SpeedParameter;
    /// The curves and sprites run over the value of this parameter instead of the time: gauges, leaning.
    std::string PositionParameter;
    /// The first one that is open is taken.
    std::vector<AnimationTransition> Transitions;
};

/// States of which one plays at a time, beginning with the first.
class AnimationLayer : public Described {
public:
    FIELDS(Described, States, FromAny)

    Dictionary<std::string, AnimationState> States;
    /// Ways that lead away from every state, tried before the state's own. Only a trigger leads to the state
    /// that is playing already, and starts it anew.
    std::vector<AnimationTransition> FromAny;

    std::optional<size_t> IndexOf(std::string_view state) const;
    const AnimationState& At(size_t index) const {
        return States.begin()[static_cast<ptrdiff_t>(index)].Value;
    }
};

/// What an `Animator` can do: layers of states, and parameters that lead from one to another. Any number of
/// animators use one graph.
///
///     {"type": "AnimationGraph", "Parameters": {"Level": 0}, "Triggers": ["Show"],
///      "Layers": [{"States": {"Idle": {}, "Notice": {"Length": 2, "Transitions": [{"To": "Idle"}]}},
///                  "FromAny": [{"To": "Notice", "When": ["Show", "Level > 1"]}]}]}
class AnimationGraph final : public Asset {
public:
    FIELDS(Asset, Parameters, Triggers, Layers)

    /// With the values that they start with; a switch is 0 or 1.
    Dictionary<std::string, double> Parameters;
    std::vector<std::string> Triggers;
    std::vector<AnimationLayer> Layers;

    struct Clip {
        std::string Name;
        float Length;
    };
    /// The states that take time, by their names.
    std::vector<Clip> Clips() const;
    /// Triggers count on behind the parameters.
    std::optional<size_t> IndexOfParameter(std::string_view name) const;
    bool IsTrigger(size_t parameter) const { return parameter >= Parameters.Count(); }

    void Read(AssetReader& reader) override;

private:
    void Resolve(AnimationTransition& transition, const AnimationLayer& layer,
                 const AssetReader& reader) const;
    AnimationCondition ParseCondition(const std::string& text, const AssetReader& reader) const;
    size_t FindParameter(const std::string& name, const AssetReader& reader) const;
};

}  // namespace vaylorn
