#include "engine/time/Time.h"

#include <algorithm>

namespace vaylorn {

namespace {

constexpr float fixedDelta = 0.02f;
/// A longer frame counts as this: after a stall the game goes on instead of catching up.
constexpr float longestFrame = 1.0f / 3;

struct State {
    float Scale = 1;
    float Delta = 0;
    float UnscaledDelta = 0;
    double Now = 0;
    double UnscaledNow = 0;
    double FixedNow = 0;
    int64_t Frame = 0;
    bool IsInFixedStep = false;
} state;

}  // namespace

float Time::Delta() { return state.IsInFixedStep ? fixedDelta : state.Delta; }
float Time::UnscaledDelta() { return state.UnscaledDelta; }
float Time::FixedDelta() { return fixedDelta; }
double Time::Now() { return state.Now; }
double Time::UnscaledNow() { return state.UnscaledNow; }
int64_t Time::Frame() { return state.Frame; }
float Time::Scale() { return state.Scale; }
void Time::SetScale(float scale) { state.Scale = scale > 0 ? std::min(scale, 100.0f) : 0; }
void Time::Reset() { state = State(); }

void Time::BeginFrame(float unscaledDelta) {
    state.UnscaledDelta = std::clamp(unscaledDelta, 0.0f, longestFrame);
    state.Delta = state.UnscaledDelta * state.Scale;
    state.UnscaledNow += state.UnscaledDelta;
    state.Now += state.Delta;
    ++state.Frame;
}

bool Time::BeginFixedStep() {
    // Half a microsecond of tolerance, so that fifty steps of 0.02 fill a second.
    state.IsInFixedStep = state.FixedNow + fixedDelta <= state.Now + 5e-7;
    if (state.IsInFixedStep) state.FixedNow += fixedDelta;
    return state.IsInFixedStep;
}

void Time::EndFixedSteps() { state.IsInFixedStep = false; }

}  // namespace vaylorn
