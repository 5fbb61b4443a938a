#include "engine/objects/Routine.h"

#include "engine/base/Log.h"
#include "engine/time/FrameLoop.h"

namespace vaylorn {

struct RoutineRun {
    Routine Work;
    Ref<Tracked> Owner;
    bool HasOwner;
    std::string Name;
    /// The routine that it has started and waits for, which ends with it.
    RoutineHandle Inner;
    double WakeTime = 0;
    int64_t WaitingSince = 0;
    bool IsInside = false;
    bool IsStopped = false;
    bool IsFinished = false;

    RoutineRun(Routine work, const Tracked* owner, std::string name)
        : Work(std::move(work)),
          Owner(const_cast<Tracked*>(owner)),
          HasOwner(owner != nullptr),
          Name(std::move(name)) {}

    bool IsWanted() const { return !IsFinished && !IsStopped && (!HasOwner || Owner); }

    /// Runs to the next wait.
    void Step() {
        IsInside = true;
        Work._frame.resume();
        // A routine that it waits for runs at once, and may stop this one.
        if (!Work._frame.done() && IsWanted()) BeginWait();
        IsInside = false;
        if (Work._frame.done()) {
            const std::exception_ptr error = Work._frame.promise().Error;
            End();
            if (error) Guarded(Name, [&] { std::rethrow_exception(error); });
            return;
        }
        if (!IsWanted()) End();
    }

    void BeginWait() {
        Routine::Wait& wait = Work._frame.promise().Waiting;
        WaitingSince = Time::Frame();
        if (const Seconds* seconds = std::get_if<Seconds>(&wait)) {
            WakeTime = Time::Now(seconds->Clock) + seconds->Value;
        } else if (const auto* other = std::get_if<std::shared_ptr<Routine>>(&wait)) {
            const std::shared_ptr<Routine> inner = *other;
            Inner = RunRoutine(std::move(*inner), Owner.TryGet(), Name);
            wait = Inner;
        }
    }

    bool IsReady(bool isFrameEnding) {
        Routine::Wait& wait = Work._frame.promise().Waiting;
        if (std::holds_alternative<EndOfFrame>(wait)) return isFrameEnding;
        if (isFrameEnding || WaitingSince == Time::Frame()) return false;
        if (const Seconds* seconds = std::get_if<Seconds>(&wait))
            return Time::Now(seconds->Clock) >= WakeTime;
        if (const RoutineHandle* other = std::get_if<RoutineHandle>(&wait)) return !other->IsRunning();
        if (const Until* until = std::get_if<Until>(&wait)) {
            bool isTrue = false;
            // A condition that fails would fail in every frame.
            if (!Guarded(Name, [&] { isTrue = until->Condition(); })) IsStopped = true;
            return isTrue;
        }
        return true;
    }

    void End() {
        IsFinished = true;
        Inner.Stop();
        if (Work._frame) std::exchange(Work._frame, nullptr).destroy();
    }

    void Stop() {
        IsStopped = true;
        if (!IsInside && !IsFinished) End();
    }
};

namespace {

class RoutineList {
public:
    static RoutineList& Get() {
        static RoutineList list;
        return list;
    }
    void Add(std::shared_ptr<RoutineRun> run) { _runs.push_back(std::move(run)); }
    void StopAll() {
        for (const auto& run : std::exchange(_runs, {})) run->Stop();
    }

private:
    RoutineList() {
        _steps.Add(FrameLoop::Get().During(FramePhase::Routines).Subscribe([this] { StepAll(false); }));
        _steps.Add(FrameLoop::Get().During(FramePhase::EndOfFrame).Subscribe([this] { StepAll(true); }));
    }

    void StepAll(bool isFrameEnding) {
        bool hasEnded = false;
        for (size_t i = 0, count = _runs.size(); i < count && i < _runs.size(); ++i) {
            const std::shared_ptr<RoutineRun> run = _runs[i];
            if (run->IsWanted() && run->IsReady(isFrameEnding)) run->Step();
            if (!run->IsWanted()) {
                run->Stop();
                hasEnded = true;
            }
        }
        if (hasEnded) std::erase_if(_runs, [](const auto& run) { return run->IsFinished; });
    }

    std::vector<std::shared_ptr<RoutineRun>> _runs;
    Subscriptions _steps;
};

RoutineHandle Begin(const std::shared_ptr<RoutineRun>& run) {
    run->Step();
    if (!run->IsFinished) RoutineList::Get().Add(run);
    return RoutineHandle(run);
}

}  // namespace

bool RoutineHandle::IsRunning() const {
    const std::shared_ptr<RoutineRun> run = _run.lock();
    return run && run->IsWanted();
}

void RoutineHandle::Stop() {
    if (const std::shared_ptr<RoutineRun> run = _run.lock()) run->Stop();
}

RoutineHandle RunRoutine(Routine routine, const Tracked* owner, std::string name) {
    return Begin(std::make_shared<RoutineRun>(std::move(routine), owner, std::move(name)));
}

void StopAllRoutines() { RoutineList::Get().StopAll(); }

}  // namespace vaylorn
