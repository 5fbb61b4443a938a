#pragma once

#include <variant>

#include "engine/animation/AnimationClip.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// One way through a clip: how far it has come, and the fields that it changes. Time goes from event to
/// event, so that each is raised once and in order, however long the frames are.
class ClipRun {
public:
    /// Frame times are sums of rounded numbers; what is due this soon is due now.
    static constexpr double Tolerance = 1e-6;
    /// More steps at one moment are a circle: an event that plays its own state, a graph without an end.
    static constexpr int MostStepsAtOnce = 100;

    /// `start` counts in lengths of the clip: 0.5 is its middle.
    void Begin(const AnimationClip& clip, double start = 0);
    /// Goes on for `seconds`, which it counts down, but no further than the next event, which it raises, or
    /// the end of a loop. False when the time was over before.
    bool Step(const AnimationClip& clip, Component& player, double& seconds);
    /// Gives the fields their values at a time of the clip.
    void Show(const AnimationClip& clip, GameObject& object, double at);

    double Time(const AnimationClip& clip) const { return std::min<double>(_time, clip.Length); }
    /// With all loops before, and the time since the end of a clip that doesn't loop.
    double Elapsed(const AnimationClip& clip) const { return _loops * clip.Length + _time; }
    /// Another event at the time that it has come to.
    bool IsEventDue(const AnimationClip& clip) const;
    /// A clip that loops never is.
    bool IsOver(const AnimationClip& clip) const;

private:
    using NumberPlace = std::variant<std::monostate, GameObject*, float*, double*, int32_t*, int64_t*, bool*>;
    /// A field that a curve writes: a member of its component, so it stays in its place as long as that is
    /// there.
    struct Target {
        Ref<Component> Owner;
        NumberPlace Place;
        void Set(float value) const;
    };
    /// A field that shows one of some sprites.
    struct Frame {
        Ref<Component> Owner;
        size_t Shown;
    };
    class FieldFinder;

    void Bind(const AnimationClip& clip, GameObject& object);
    static Target FindTarget(GameObject& object, const std::string& path);
    static Frame FindFrame(GameObject& object, const std::string& path);

    double _time = 0;
    double _loops = 0;
    size_t _nextEvent = 0;
    /// Nothing until the clip is first shown; then the fields are looked up too, in the order of the clip.
    std::optional<double> _shownAt;
    std::vector<Target> _targets;
    std::vector<Frame> _frames;
    /// Each component that has one of the fields, once.
    std::vector<Ref<Component>> _owners;
};

}  // namespace vaylorn
