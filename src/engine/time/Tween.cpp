#include "engine/time/Tween.h"

#include "engine/base/Log.h"
#include "engine/time/FrameLoop.h"

namespace vaylorn {

struct TweenRun {
    std::vector<Tween::Part> Parts;
    std::vector<Tween::Setter> Setters;
    std::vector<bool> IsDone;
    float Duration;
    float Elapsed = 0;
    Ref<Tracked> Owner;
    ClockKind Clock;
    bool IsPlaying = true;

    void Advance(float seconds) {
        if (!IsPlaying || !Owner) {
            IsPlaying = false;
            return;
        }
        Elapsed += seconds;
        const bool isFine = Guarded("a tween", [&] {
            for (size_t i = 0; i < Parts.size() && IsPlaying; ++i) ApplyPart(i);
        });
        if (!isFine || Elapsed >= Duration) IsPlaying = false;
    }

    void ApplyPart(size_t index) {
        const Tween::Part& part = Parts[index];
        if (IsDone[index] || Elapsed < part.Start) return;
        if (!Setters[index]) Setters[index] = part.Begin();
        const float passed = Elapsed - part.Start;
        const bool isLast = passed >= part.Duration;
        IsDone[index] = isLast;
        Setters[index](isLast ? 1 : Ease(part.Curve, passed / part.Duration));
    }
};

namespace {

class TweenList {
public:
    static TweenList& Get() {
        static TweenList list;
        return list;
    }
    void Add(std::shared_ptr<TweenRun> run) { _runs.push_back(std::move(run)); }
    void Clear() { _runs.clear(); }

private:
    TweenList() : _ticks(FrameLoop::Get().During(FramePhase::Tweens).Subscribe([this] { Tick(); })) {}

    void Tick() {
        for (size_t i = 0, count = _runs.size(); i < count && i < _runs.size(); ++i) {
            const std::shared_ptr<TweenRun> run = _runs[i];
            run->Advance(Time::Delta(run->Clock));
        }
        std::erase_if(_runs, [](const auto& run) { return !run->IsPlaying; });
    }

    std::vector<std::shared_ptr<TweenRun>> _runs;
    Subscription _ticks;
};

}  // namespace

Tween::Tween(float seconds, Easing easing, std::function<Setter()> begin)
    : _parts{{0, std::max(seconds, 0.0f), easing, std::move(begin)}}, _duration(std::max(seconds, 0.0f)) {}

Tween Tween::Wait(float seconds) {
    return Tween(seconds, Easing::Linear, [] { return [](float) {}; });
}

Tween Tween::Do(std::function<void()> action) {
    return Tween(0, Easing::Linear, [action = std::move(action)] { return [action](float) { action(); }; });
}

void Tween::Insert(Tween other, float at) {
    for (Part& part : other._parts) {
        part.Start += at;
        _parts.push_back(std::move(part));
    }
    _duration = std::max(_duration, at + other._duration);
}

Tween& Tween::Append(Tween next) {
    _lastStart = _duration;
    Insert(std::move(next), _duration);
    return *this;
}

Tween& Tween::Join(Tween other) {
    Insert(std::move(other), _lastStart);
    return *this;
}

Tween::Handle Tween::Play(const Tracked& owner, ClockKind clock) {
    const auto run = std::make_shared<TweenRun>();
    run->Parts = _parts;
    run->Setters.resize(_parts.size());
    run->IsDone.resize(_parts.size());
    run->Duration = _duration;
    run->Owner = const_cast<Tracked&>(owner);
    run->Clock = clock;
    run->Advance(0);
    if (run->IsPlaying) TweenList::Get().Add(run);
    Handle handle;
    handle._run = run;
    return handle;
}

void Tween::Reset() { TweenList::Get().Clear(); }

bool Tween::Handle::IsPlaying() const {
    const std::shared_ptr<TweenRun> run = _run.lock();
    return run && run->IsPlaying && run->Owner;
}

float Tween::Handle::Progress() const {
    const std::shared_ptr<TweenRun> run = _run.lock();
    return run && run->IsPlaying && run->Duration > 0 ? Clamp01(run->Elapsed / run->Duration) : 1;
}

void Tween::Handle::Kill() {
    if (const std::shared_ptr<TweenRun> run = _run.lock()) run->IsPlaying = false;
}

void Tween::Handle::Complete() {
    if (const std::shared_ptr<TweenRun> run = _run.lock()) run->Advance(run->Duration);
}

}  // namespace vaylorn
