#pragma once

#include "engine/animation/AnimationGraph.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Time.h"

namespace vaylorn {

/// Plays the states of a graph on its object. It begins anew each time it is enabled; what is set or played
/// while it is off counts from then. An unknown name is one warning in the log, and nothing happens.
///
/// Time and events run whether or not anything is seen, for game logic waits for the events.
class Animator : public Component {
public:
    /// Other components find the fields of this frame in their `LateUpdate`.
    static constexpr int UpdateOrder = -1000;
    FIELDS(Component, Graph, Clock, Speed)
    CALLS(Component, SetTrigger, ResetTrigger, Rebind, StopPlayback)

    Ref<AnimationGraph> Graph;
    ClockKind Clock = ClockKind::Game;
    float Speed = 1;

    static constexpr int32_t AnyLayer = -1;
    /// `start` counts in lengths of the state. Without one, a state that is playing already just goes on.
    void Play(std::string_view state, int32_t layer = AnyLayer, std::optional<float> start = std::nullopt);
    /// Stands still until something is played or it is enabled again.
    void StopPlayback();
    /// Back to the first states and to the parameters that the graph gives.
    void Rebind();

    std::string_view CurrentState(int32_t layer = 0) const;
    /// How many seconds the current state takes, at its speed.
    float CurrentLength(int32_t layer = 0) const;

    void SetBool(std::string_view name, bool value) { SetParameter(name, value ? 1 : 0); }
    void SetInteger(std::string_view name, int32_t value) { SetParameter(name, value); }
    void SetFloat(std::string_view name, float value) { SetParameter(name, value); }
    bool GetBool(std::string_view name) const { return GetParameter(name) != 0; }
    int32_t GetInteger(std::string_view name) const { return RoundToInt(GetParameter(name)); }
    float GetFloat(std::string_view name) const { return static_cast<float>(GetParameter(name)); }
    /// Stays set until a transition takes it, or it is reset.
    void SetTrigger(std::string_view name) { SetParameter(name, 1); }
    void ResetTrigger(std::string_view name) { SetParameter(name, 0); }

    void OnEnable() override;
    void LateUpdate() override;
    void OnDisable() override { Rebind(); }

private:
    struct Run;

    void SetParameter(std::string_view name, double value);
    double GetParameter(std::string_view name) const;
    std::optional<size_t> FindParameter(std::string_view name) const;
    const std::shared_ptr<Run>& CurrentRun() const;
    bool IsCurrent(const Run& run) const;
    void Advance(Run& run, size_t layer, double seconds);

    /// From one beginning to the next. Made when it is first needed: an inactive object may be told things
    /// before it wakes.
    mutable std::shared_ptr<Run> _run;
};

/// Makes animators, timelines and graphs known to files.
void RegisterAnimationTypes();

}  // namespace vaylorn
