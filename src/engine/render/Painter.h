#pragma once

#include <algorithm>
#include <cstdint>
#include <span>

#include "engine/assets/Texture.h"
#include "engine/base/Values.h"

namespace vaylorn {

enum class BlendMode { Alpha, Additive, Multiply, None };
ENUM_NAMES(BlendMode, Alpha, Additive, Multiply, None)

struct Vertex {
    /// In pixels of the target, origin bottom left, y up.
    Vec2F Position;
    /// From 0 to 1 over the picture, origin bottom left.
    Vec2F TexturePosition;
    Colour Tint;
};

/// Blended in, what lies between them would not be seen.
inline bool AreClear(std::span<const Vertex> vertices) {
    return std::ranges::all_of(vertices, [](const Vertex& vertex) { return vertex.Tint.A <= 0; });
}

/// Draws on the screen or into a picture. Everything that is seen ends here, whether there is a window or
/// not.
class Painter {
public:
    virtual ~Painter() = default;
    // Each frame needs a dozen: they take the places of those that have ended.
    static void* operator new(size_t size);
    static void operator delete(void* place, size_t size);

    virtual Vec2F TargetSize() const = 0;
    /// How wide a pixel is in the units of the positions: 1 but for what cameras show, whose positions are
    /// those of the world.
    virtual float PixelSize() const { return 1; }
    /// Three indices a triangle. Without a texture the triangles have the colour of their corners.
    virtual void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                               std::span<const int32_t> indices, BlendMode blend = BlendMode::Alpha) = 0;
    /// Only what lies inside is drawn until the clip is taken back; clips inside clips narrow them.
    virtual void PushClip(const RectF& area) = 0;
    virtual void PopClip() = 0;

    /// A part of the texture, given as its left, lower corner and size from 0 to 1, stretched over the area.
    void DrawRect(const RectF& area, Colour tint, const Texture* texture = nullptr,
                  const RectF& part = {0, 0, 1, 1}, BlendMode blend = BlendMode::Alpha);
};

/// Drawn over what the cameras show, lower orders first: interface canvases above all.
class Overlay {
public:
    virtual ~Overlay() = default;
    virtual int32_t OverlayOrder() const = 0;
    virtual void DrawOverlay(Painter& painter) = 0;
};

/// Overlays take part from here until they are destroyed or removed.
void AddOverlay(Ref<Overlay> overlay);
void RemoveOverlay(const Ref<Overlay>& overlay);

}  // namespace vaylorn
