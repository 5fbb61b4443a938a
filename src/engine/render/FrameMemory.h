#pragma once

// For the sources of this folder only.

#include "engine/render/PaintSteps.h"

namespace vaylorn {

/// Gathers what a frame shows and compares it with the frame before. What lies at the back and stays as it is
/// was painted into a picture once, and is shown by that.
class FrameMemory {
public:
    /// For a part of the next frame, in front of those before it.
    std::unique_ptr<Painter> Gather(Vec2F size) { return _frame.Gather(size); }
    void Paint(Painter& screen);
    /// The pictures on the card are lost, or look different.
    void Forget();

private:
    void Keep(size_t count, Vec2F size);

    PaintSteps _frame;
    PaintSteps _lastFrame;
    /// How many steps the last frame had in common with the one before it.
    size_t _lastShared = 0;
    /// Shows the first steps.
    std::unique_ptr<Texture> _still;
    size_t _stillCount = 0;
};

}  // namespace vaylorn
