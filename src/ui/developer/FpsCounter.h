#pragma once

#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// Writes the mean frame rate of the game's time into the label beside it, coloured by how healthy it is.
class FpsCounter final : public Component {
public:
    FIELDS(Component, UpdateInterval)

    /// Seconds between two readings.
    float UpdateInterval = 0.5f;

    static Colour ColourOf(float framesPerSecond);

    void Start() override;
    void Update() override;

private:
    Ref<Label> _text;
    float _accumulated = 0;
    int32_t _frames = 0;
    float _timeLeft = 0;
};

}  // namespace vaylorn
