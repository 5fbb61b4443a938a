#pragma once

#include <cstdint>

#include "engine/base/Fields.h"

namespace vaylorn {

/// Which time something runs on: `Game` follows the time scale and stands still while the game is paused.
enum class ClockKind { Game, Real };
ENUM_NAMES(ClockKind, Game, Real)

/// The time of the present frame, in seconds. Main thread only.
class Time {
public:
    /// How long the last frame took in game time; within a fixed step, that step.
    static float Delta();
    static float UnscaledDelta();
    static float Delta(ClockKind clock) { return clock == ClockKind::Game ? Delta() : UnscaledDelta(); }
    static float FixedDelta();
    static double Now();
    static double UnscaledNow();
    static double Now(ClockKind clock) { return clock == ClockKind::Game ? Now() : UnscaledNow(); }
    static int64_t Frame();

    /// 1 is the usual pace, 0 a pause.
    static float Scale();
    static void SetScale(float scale);

    /// Back to frame 0 at the usual pace.
    static void Reset();

private:
    friend class FrameLoop;
    static void BeginFrame(float unscaledDelta);
    /// True while fixed steps are due; each call begins one.
    static bool BeginFixedStep();
    static void EndFixedSteps();
};

}  // namespace vaylorn
