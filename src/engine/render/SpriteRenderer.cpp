#include "engine/render/SpriteRenderer.h"

#include "engine/platform/Screen.h"
#include "engine/render/Quad.h"
#include "engine/render/WorldPainter.h"

namespace vaylorn {

Affine2F SpriteRenderer::Place() const {
    const Vec2F turn = {IsFlippedX ? -1.0f : 1.0f, IsFlippedY ? -1.0f : 1.0f};
    return GetTransform().ToWorld() * Affine2F::From({}, 0, turn);
}

void SpriteRenderer::OnEnable() {
    // It may come into sight soon.
    if (Screen::Window() && Sprite && Sprite->Texture) Sprite->Texture->ReadAhead();
}

RectF SpriteRenderer::Bounds() const { return Transformed(Place(), Sprite ? Sprite->Bounds() : RectF()); }

void SpriteRenderer::Draw(Painter& painter) {
    if (!Sprite || !Sprite->Texture) return;
    const Affine2F place = Place();
    std::array<Vertex, 4> corners = QuadCorners(Sprite->Bounds(), Sprite->TextureArea(), Tint);
    for (Vertex& corner : corners) corner.Position = place.Apply(corner.Position);
    Paint(painter, Sprite->Texture.TryGet(), corners, QuadTriangles);
}

}  // namespace vaylorn
