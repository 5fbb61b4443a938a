#pragma once

#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// Frames a second, smoothed.
class FrameRateCounter final : public Component {
public:
    FIELDS(Component)

    int32_t Fps = 0;
    float SmoothedFrameTime = 0;

    void Update() override;
};

/// The colour of a text that shows a frame rate from a lowest one upwards.
class FrameRateBand final : public Described {
public:
    FIELDS(Described, Colour, MinimumFps, AlternativeMinimumFps)
    vaylorn::Colour Colour;
    int32_t MinimumFps = 0;
    int32_t AlternativeMinimumFps = 0;
};

/// Shows what the counter beside it counts.
class FrameRateDisplay final : public Component {
public:
    FIELDS(Component, Text, Bands)

    Ref<Label> Text;
    /// The first that holds gives the colour; the last one when none does.
    std::vector<FrameRateBand> Bands;
    Ref<FrameRateCounter> Counter;

    void Show(Label& text, int32_t fps, bool useAlternative) const;

    void Awake() override { Counter = Get<FrameRateCounter>(); }
    void Update() override { Show(*Text, Counter->Fps, false); }
};

}  // namespace vaylorn
