#include "engine/render/LineRenderer.h"

#include "engine/base/Scratch.h"
#include "engine/render/LineShape.h"
#include "engine/render/WorldPainter.h"

namespace vaylorn {

namespace {

constexpr int32_t circleParts = 96;

}  // namespace

void LineRenderer::SetCircle(float radius, Vec2F centre) {
    Points = CirclePoints(centre, radius, circleParts);
    IsClosed = true;
}

RectF LineRenderer::Bounds() const {
    if (Points.empty()) return {};
    Vec2F lower = Points.front();
    Vec2F upper = lower;
    for (const Vec2F point : Points) {
        lower = Vec2F::Min(lower, point);
        upper = Vec2F::Max(upper, point);
    }
    const Vec2F margin = Vec2F::One * (HasScreenWidth ? 0 : Width);
    return Transformed(GetTransform().ToWorld(), RectF::FromCorners(lower - margin, upper + margin));
}

void LineRenderer::Draw(Painter& painter) {
    const Affine2F place = GetTransform().ToWorld();
    const float scale = HasScreenWidth ? painter.PixelSize() : place.ApplyDirection({1, 0}).Length();
    Scratch<Vec2F> points;
    for (const Vec2F point : Points) points.push_back(place.Apply(point));
    const LineShape shape(points, {Width * scale, Tint, IsClosed, TextureLength});
    Paint(painter, Texture.TryGet(), shape.Vertices, shape.Triangles);
}

}  // namespace vaylorn
