#include "engine/time/FrameLoop.h"

#include "engine/time/Time.h"

namespace vaylorn {

FrameLoop& FrameLoop::Get() {
    static FrameLoop loop;
    return loop;
}

void FrameLoop::RunFrame(float unscaledDelta) {
    Time::BeginFrame(unscaledDelta);
    for (size_t phase = 0; phase < _phases.size(); ++phase) {
        if (static_cast<FramePhase>(phase) == FramePhase::FixedUpdate) {
            while (Time::BeginFixedStep()) {
                During(FramePhase::FixedUpdate).Send();
                During(FramePhase::Physics).Send();
            }
            Time::EndFixedSteps();
            ++phase;
        } else {
            _phases[phase].Send();
        }
    }
}

}  // namespace vaylorn
