#pragma once

// For the painters of this folder only.

#include <utility>

#include "engine/base/Scratch.h"
#include "engine/render/Painter.h"
#include "engine/render/VisibleParts.h"

namespace vaylorn {

/// A texture position that is outside of the texture by no more than this is there by rounding.
constexpr float TextureRounding = 1e-4f;

/// Cuts triangles whose texture repeats into ones that each show a part of one copy, for display cards that
/// can't repeat it themselves. Of rectangles only those parts are left that show something in the window.
class Tiling {
public:
    using Pieces = std::pair<std::span<const Vertex>, std::span<const int32_t>>;

    static bool IsNeeded(std::span<const Vertex> vertices);
    /// What it gives lasts until the next call.
    Pieces Split(std::span<const Vertex> vertices, std::span<const int32_t> indices,
                 const VisibleParts& parts, const RectF& window);

private:
    /// False when the four corners are no rectangle that shows an upright part of its texture.
    bool AddSheet(const std::array<Vertex, 4>& corners, const VisibleParts& parts, const RectF& window);
    void AddTiles(std::span<const Vertex> triangle);

    Scratch<Vertex> _vertices;
    Scratch<int32_t> _indices;
};

}  // namespace vaylorn
