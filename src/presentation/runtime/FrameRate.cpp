#include "presentation/runtime/FrameRate.h"

#include <algorithm>

#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr float smoothing = 0.1f;
constexpr int32_t highestShown = 99;

}  // namespace

void FrameRateCounter::Update() {
    SmoothedFrameTime += (Time::UnscaledDelta() - SmoothedFrameTime) * smoothing;
    Fps = SmoothedFrameTime > 0 ? RoundToInt(1 / SmoothedFrameTime) : 0;
}

void FrameRateDisplay::Show(Label& text, int32_t fps, bool useAlternative) const {
    text.SetText(std::to_string(std::clamp(fps, 0, highestShown)));
    if (Bands.empty()) return;
    const auto band = std::find_if(Bands.begin(), Bands.end(), [&](const FrameRateBand& candidate) {
        return (useAlternative ? candidate.AlternativeMinimumFps : candidate.MinimumFps) <= fps;
    });
    text.SetColour(band == Bands.end() ? Bands.back().Colour : band->Colour);
}

}  // namespace vaylorn
