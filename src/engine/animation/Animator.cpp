#include "engine/animation/Animator.h"

#include "engine/animation/ClipRun.h"
#include "engine/animation/Timeline.h"
#include "engine/base/Log.h"

namespace vaylorn {

namespace {

constexpr double never = std::numeric_limits<double>::infinity();

/// The time of the state from which on the transition may be taken.
double OpeningTime(const AnimationTransition& transition, const AnimationState& state) {
    return transition.After.value_or(transition.Conditions.empty() ? 1.0f : 0.0f) * state.Length;
}

}  // namespace

struct Animator::Run {
    struct Layer {
        size_t State = 0;
        ClipRun Clip;
        /// Time that passed before the state began is none of its own.
        int64_t StartFrame = Time::Frame();
    };

    explicit Run(const Ref<AnimationGraph>& graph) : Graph(graph) {
        if (!graph) return;
        for (const auto& [name, value] : graph->Parameters) Values.push_back(value);
        Values.resize(Values.size() + graph->Triggers.size());
        Layers.resize(graph->Layers.size());
        for (size_t i = 0; i < Layers.size(); ++i) Enter(i, 0);
    }

    const AnimationState& StateOf(size_t layer) const { return Graph->Layers[layer].At(Layers[layer].State); }

    void Enter(size_t layer, size_t state, double start = 0) {
        Layers[layer].State = state;
        Layers[layer].StartFrame = Time::Frame();
        Layers[layer].Clip.Begin(StateOf(layer), start);
    }

    double SpeedOf(const AnimationState& state) const {
        const double factor =
            state.SpeedParameter.empty() ? 1 : Values[*Graph->IndexOfParameter(state.SpeedParameter)];
        return std::max(state.Speed * factor, 0.0);
    }

    void Show(size_t layer, GameObject& object) {
        const AnimationState& state = StateOf(layer);
        ClipRun& clip = Layers[layer].Clip;
        const std::string& position = state.PositionParameter;
        clip.Show(state, object,
                  position.empty() ? clip.Time(state) : Values[*Graph->IndexOfParameter(position)]);
    }

    double NextOpening(const AnimationState& state, double elapsed) const {
        double next = never;
        for (const AnimationTransition& transition : state.Transitions) {
            const double opening = OpeningTime(transition, state);
            if (opening > elapsed + ClipRun::Tolerance) next = std::min(next, opening);
        }
        return next;
    }

    bool Holds(const AnimationTransition& transition) const {
        return std::all_of(
            transition.Conditions.begin(), transition.Conditions.end(),
            [&](const auto& condition) { return condition.Holds(Values[condition.Parameter]); });
    }

    bool HasTrigger(const AnimationTransition& transition) const {
        return std::any_of(transition.Conditions.begin(), transition.Conditions.end(),
                           [&](const auto& condition) { return Graph->IsTrigger(condition.Parameter); });
    }

    const AnimationTransition* FindOpen(size_t layer) const {
        for (const AnimationTransition& transition : Graph->Layers[layer].FromAny) {
            const bool isElsewhere = transition.Target != Layers[layer].State;
            if ((isElsewhere || HasTrigger(transition)) && Holds(transition)) return &transition;
        }
        const AnimationState& state = StateOf(layer);
        const double elapsed = Layers[layer].Clip.Elapsed(state) + ClipRun::Tolerance;
        for (const AnimationTransition& transition : state.Transitions) {
            if (OpeningTime(transition, state) <= elapsed && Holds(transition)) return &transition;
        }
        return nullptr;
    }

    void Take(size_t layer, const AnimationTransition& transition) {
        for (const AnimationCondition& condition : transition.Conditions) {
            if (Graph->IsTrigger(condition.Parameter)) Values[condition.Parameter] = 0;
        }
        Enter(layer, transition.Target);
    }

    Ref<AnimationGraph> Graph;
    std::vector<Layer> Layers;
    /// Parameters, then triggers.
    std::vector<double> Values;
    bool IsStopped = false;
};

void Animator::Play(std::string_view state, int32_t layer, std::optional<float> start) {
    if (!Graph) return;
    Run& run = *CurrentRun();
    for (size_t i = 0; i < run.Layers.size(); ++i) {
        if (layer != AnyLayer && static_cast<size_t>(layer) != i) continue;
        const std::optional<size_t> target = Graph->Layers[i].IndexOf(state);
        if (!target) continue;
        run.IsStopped = false;
        if (start || run.Layers[i].State != *target) run.Enter(i, *target, start.value_or(0));
        return;
    }
    Log::WarnOnce(Graph->Path() + " has no state \"" + std::string(state) + "\"" +
                  (layer == AnyLayer ? "" : " on layer " + std::to_string(layer)));
}

void Animator::StopPlayback() { CurrentRun()->IsStopped = true; }

void Animator::Rebind() { _run = nullptr; }

std::string_view Animator::CurrentState(int32_t layer) const {
    const Run& run = *CurrentRun();
    const auto index = static_cast<size_t>(layer);
    if (index >= run.Layers.size()) return {};
    return Graph->Layers[index].States.begin()[static_cast<ptrdiff_t>(run.Layers[index].State)].Key;
}

float Animator::CurrentLength(int32_t layer) const {
    const Run& run = *CurrentRun();
    const auto index = static_cast<size_t>(layer);
    if (index >= run.Layers.size()) return 0;
    const AnimationState& state = run.StateOf(index);
    const double speed = run.SpeedOf(state) * Speed;
    return speed > 0 ? static_cast<float>(state.Length / speed) : state.Length;
}

void Animator::SetParameter(std::string_view name, double value) {
    if (const std::optional<size_t> index = FindParameter(name)) CurrentRun()->Values[*index] = value;
}

double Animator::GetParameter(std::string_view name) const {
    const std::optional<size_t> index = FindParameter(name);
    return index ? CurrentRun()->Values[*index] : 0;
}

std::optional<size_t> Animator::FindParameter(std::string_view name) const {
    if (!Graph) return std::nullopt;
    const std::optional<size_t> index = Graph->IndexOfParameter(name);
    if (!index) Log::WarnOnce(Graph->Path() + " has no parameter \"" + std::string(name) + "\"");
    return index;
}

const std::shared_ptr<Animator::Run>& Animator::CurrentRun() const {
    if (!_run || _run->Graph != Graph) _run = std::make_shared<Run>(Graph);
    return _run;
}

void Animator::OnEnable() {
    for (Run::Layer& layer : CurrentRun()->Layers) layer.StartFrame = Time::Frame();
}

void Animator::LateUpdate() {
    // Held here: an event may rebind, switch off or destroy the animator.
    const std::shared_ptr<Run> run = CurrentRun();
    const double delta = std::max(Time::Delta(Clock) * Speed, 0.0f);
    for (size_t i = 0; i < run->Layers.size() && IsCurrent(*run); ++i) {
        Advance(*run, i, run->Layers[i].StartFrame == Time::Frame() ? 0 : delta);
    }
}

bool Animator::IsCurrent(const Run& run) const { return IsAlive() && _run.get() == &run && !run.IsStopped; }

void Animator::Advance(Run& run, size_t layer, double seconds) {
    ClipRun& clip = run.Layers[layer].Clip;
    int stepsAtOnce = 0;
    for (bool hasMore = true; hasMore;) {
        // Up to the next event, or the next time at which a transition may be taken, or for all the time
        // left.
        const AnimationState& state = run.StateOf(layer);
        const double speed = run.SpeedOf(state);
        const double elapsed = clip.Elapsed(state);
        const double available = seconds * speed;
        const double step = std::min(available, run.NextOpening(state, elapsed) - elapsed);
        double left = step;
        hasMore = clip.Step(state, *this, left) || step < available;
        if (!IsCurrent(run)) return;
        if (left < step) {
            seconds = std::max(seconds - (step - left) / speed, 0.0);
            stepsAtOnce = 0;
        }
        if (++stepsAtOnce >= ClipRun::MostStepsAtOnce) {
            Log::WarnOnce(Describe() + " goes in circles in \"" +
                          std::string(CurrentState(static_cast<int32_t>(layer))) + "\"");
            break;
        }
        if (clip.IsEventDue(run.StateOf(layer))) continue;
        if (const AnimationTransition* const next = run.FindOpen(layer)) {
            // The fields stay as the last moment of the state leaves them.
            run.Show(layer, Object());
            if (!IsCurrent(run)) return;
            run.Take(layer, *next);
            hasMore = true;
        }
    }
    run.Show(layer, Object());
}

void RegisterAnimationTypes() {
    Assets::Register<AnimationGraph>();
    RegisterComponent<Animator>();
    RegisterComponent<Timeline>();
}

}  // namespace vaylorn
