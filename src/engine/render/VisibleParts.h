#pragma once

// For the painters of this folder only.

#include <vector>

#include "engine/assets/Texture.h"

namespace vaylorn {

/// Where a picture shows something. What is clear costs the display card as much as the rest, so large
/// pictures are painted in these parts.
struct VisibleParts {
    /// Two corners, as texture positions. Where areas meet, these are the same to the last bit.
    struct Area {
        Vec2F Lower;
        Vec2F Upper = {1, 1};
    };

    VisibleParts() : Areas(1) {}
    explicit VisibleParts(const Texture& picture);

    std::vector<Area> Areas;
    /// How much of the picture they cover.
    float Share = 1;
};

}  // namespace vaylorn
