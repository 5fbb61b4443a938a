#include "ai/weapons/CountdownTimer.h"

namespace vaylorn {

void CountdownTimer::Update() { CooldownLeft = std::max(CooldownLeft - Time::Delta(), 0.0f); }

bool CountdownTimer::CanActivate(AiMeasureContext& context) const {
    return CooldownLeft <= 0 && AiMeasure::TestAll(Measures, context);
}

}  // namespace vaylorn
