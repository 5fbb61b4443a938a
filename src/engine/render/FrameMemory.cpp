#include "engine/render/FrameMemory.h"

#include "engine/render/Rendering.h"

namespace vaylorn {

namespace {

/// How often the still part paints each pixel, on average, when a picture of it is quicker.
constexpr float leastEffort = 2;

}  // namespace

void FrameMemory::Paint(Painter& screen) {
    const Vec2F size = screen.TargetSize();
    const size_t shared = _frame.CountShared(_lastFrame);
    // What changes in every other frame isn't worth a picture.
    const size_t still = std::min(shared, std::exchange(_lastShared, shared));
    if (_stillCount > shared) _stillCount = 0;
    if (still > _stillCount && (_stillCount > 0 || _frame.Effort(still) > leastEffort * size.X * size.Y)) {
        Keep(still, size);
    }
    if (_stillCount > 0) {
        screen.DrawRect(RectF::FromCorners({}, size), Colour(), _still.get(), {0, 0, 1, 1}, BlendMode::None);
    }
    _frame.Paint(screen, _stillCount, _frame.Count());
    std::swap(_frame, _lastFrame);
    _frame.Clear();
}

void FrameMemory::Keep(size_t count, Vec2F size) {
    if (!_still || _still->Size() != size) {
        _still = std::make_unique<Texture>(RoundToInt(size.X), RoundToInt(size.Y));
        _still->Filtering = Texture::Filter::Point;
    }
    _frame.Paint(*PaintInto(*_still), _stillCount, count);
    _stillCount = count;
}

void FrameMemory::Forget() {
    _lastFrame.Clear();
    _still.reset();
    _lastShared = _stillCount = 0;
}

}  // namespace vaylorn
