#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <variant>

#include "engine/reactive/Stream.h"
#include "engine/time/Time.h"

// Work that goes on over several frames:
//
//     Routine PanelView::Fade() {
//         for (float alpha = 0; alpha < 1; alpha += Time::UnscaledDelta()) {
//             Group->SetAlpha(alpha);
//             co_yield NextFrame();
//         }
//     }
//
// It runs until its first wait inside the call that starts it, then after the updates of later frames. A
// routine is a function that takes its arguments by value, never a capturing lambda, whose captures die
// before it. When its owner ends, its frame unwinds, so a scope guard in it runs on every way out.

namespace vaylorn {

struct NextFrame {};
/// After the picture of this frame was drawn.
struct EndOfFrame {};
struct Seconds {
    double Value;
    ClockKind Clock = ClockKind::Game;
};
struct Until {
    std::function<bool()> Condition;
};

struct RoutineRun;

/// A routine that was started; it goes on when the handle is forgotten.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<RoutineRun> run) : _run(std::move(run)) {}
    bool IsRunning() const;
    /// One that stops itself ends at its next wait.
    void Stop();

private:
    std::weak_ptr<RoutineRun> _run;
};

class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;
    /// What the routine waits for; a `Routine` is started and waited for, and ends with this one.
    using Wait = std::variant<NextFrame, EndOfFrame, Seconds, Until, RoutineHandle, std::shared_ptr<Routine>>;

    struct promise_type {
        Wait Waiting;
        std::exception_ptr Error;

        Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { Error = std::current_exception(); }
        template <class Kind>
        std::suspend_always yield_value(Kind wait) {
            if constexpr (std::is_same_v<Kind, Routine>) {
                Waiting = std::make_shared<Routine>(std::move(wait));
            } else {
                Waiting = std::move(wait);
            }
            return {};
        }
    };

    Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (_frame) _frame.destroy();
    }

private:
    friend struct RoutineRun;
    explicit Routine(Frame frame) : _frame(frame) {}
    Frame _frame;
};

/// Starts a routine that ends with its owner; without one it survives all scenes.
RoutineHandle RunRoutine(Routine routine, const Tracked* owner = nullptr, std::string name = "a routine");
/// Ends all routines; for tests and the end of the program.
void StopAllRoutines();

}  // namespace vaylorn
