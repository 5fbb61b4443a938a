#pragma once

// For the painters of this folder only.

#include "engine/base/Errors.h"
#include "engine/base/Scratch.h"
#include "engine/base/Values.h"

namespace vaylorn {

/// The whole pixels that a painter may change, and those that it may change again when clips are taken back.
class PixelClip {
public:
    struct Area {
        int32_t Left = 0, Bottom = 0, Right = 0, Top = 0;
        bool IsEmpty() const { return Left >= Right || Bottom >= Top; }
        bool operator==(const Area&) const = default;
    };

    PixelClip(int32_t width, int32_t height) { _areas.push_back({0, 0, width, height}); }

    const Area& Whole() const { return _areas.front(); }
    const Area& Current() const { return _areas.back(); }
    void Push(const RectF& area) {
        const Area& outer = Current();
        _areas.push_back(
            {std::max(outer.Left, RoundToInt(area.X)), std::max(outer.Bottom, RoundToInt(area.Y)),
             std::min(outer.Right, RoundToInt(area.XMax())), std::min(outer.Top, RoundToInt(area.YMax()))});
    }
    void Pop() {
        if (_areas.size() < 2) throw InvalidArgument("no clip is left to take back");
        _areas.pop_back();
    }

private:
    Scratch<Area> _areas;
};

}  // namespace vaylorn
