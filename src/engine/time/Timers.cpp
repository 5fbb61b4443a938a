#include "engine/time/Timers.h"

#include "engine/time/FrameLoop.h"
#include "engine/time/Tween.h"

namespace vaylorn {

namespace {

constexpr double never = std::numeric_limits<double>::infinity();

struct Timer {
    std::shared_ptr<ListenerOf<Unit>> Listener;
    ClockKind Clock;
    double Due;
    /// `never` for one that sends once.
    double Period;
    int64_t DueFrame;
};

class TimerList {
public:
    static TimerList& Get() {
        static TimerList list;
        return list;
    }

    void Add(Timer timer) { _timers.push_back(std::move(timer)); }
    void Clear() { _timers.clear(); }

private:
    TimerList() : _ticks(FrameLoop::Get().During(FramePhase::Timers).Subscribe([this] { Tick(); })) {}

    void Tick() {
        const size_t count = _timers.size();
        for (size_t i = 0; i < count && i < _timers.size(); ++i) Fire(i);
        std::erase_if(_timers, [](const Timer& timer) { return !timer.Listener->IsWanted(); });
    }

    void Fire(size_t index) {
        // By index: a listener may start further timers.
        const std::shared_ptr<ListenerOf<Unit>> listener = _timers[index].Listener;
        while (index < _timers.size() && _timers[index].Listener == listener && listener->IsWanted()) {
            Timer& timer = _timers[index];
            if (timer.DueFrame > Time::Frame() || timer.Due > Time::Now(timer.Clock)) return;
            if (timer.Period == never) {
                listener->Next(Unit());
                listener->Complete();
                return;
            }
            timer.Due += timer.Period;
            timer.DueFrame = timer.Period > 0 ? 0 : Time::Frame() + 1;
            listener->Next(Unit());
        }
    }

    std::vector<Timer> _timers;
    Subscription _ticks;
};

Stream<Unit> MakeTimer(double first, double period, int frames, ClockKind clock) {
    return Stream<Unit>([=](std::shared_ptr<ListenerOf<Unit>> listener) {
        TimerList::Get().Add(
            {std::move(listener), clock, Time::Now(clock) + first, period, Time::Frame() + frames});
    });
}

}  // namespace

Stream<Unit> After(double seconds, ClockKind clock) { return MakeTimer(seconds, never, 0, clock); }

Stream<Unit> AfterFrames(int frames) { return MakeTimer(0, never, frames, ClockKind::Real); }

Stream<Unit> Every(double first, double period, ClockKind clock) {
    return MakeTimer(first, std::max(period, 0.0), 0, clock);
}

void ResetTimers() {
    TimerList::Get().Clear();
    Tween::Reset();
}

}  // namespace vaylorn
