#include "ai/weapons/CountdownTimer.h"

namespace vaylorn {

void CountdownTimer::Update() { CooldownLeft = std::max(CooldownLeft - Time::Delta(), 0.0f); }

}  // namespace vaylorn
