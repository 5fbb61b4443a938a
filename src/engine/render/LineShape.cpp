#include "engine/render/LineShape.h"

#include <algorithm>

namespace vaylorn {

namespace {

/// A corner is drawn out to this many half widths at most.
constexpr float longestMitre = 3;

/// Across the line where two of its parts meet, as long as the mitre needs for a half width of 1.
Vec2F Across(Vec2F before, Vec2F after) {
    const Vec2F side = {-(before.Y + after.Y), before.X + after.X};
    const float length = side.Length() / 2;
    // The line turns back on itself.
    if (length < 1 / longestMitre) return Vec2F{-after.Y, after.X};
    return side.Normalized() / length;
}

}  // namespace

LineShape::LineShape(std::span<const Vec2F> points, const LineStyle& style) {
    Scratch<Vec2F> corners;
    for (const Vec2F point : points) {
        if (corners.empty() || !Approximately(corners.back(), point)) corners.push_back(point);
    }
    const bool isLoop = style.IsClosed && corners.size() > 2;
    if (isLoop && !Approximately(corners.back(), corners.front())) corners.push_back(corners.front());
    if (corners.size() < 2) return;

    const size_t last = corners.size() - 1;
    const auto direction = [&](size_t part) { return (corners[part + 1] - corners[part]).Normalized(); };
    Scratch<float> passed;
    passed.push_back(0);
    for (size_t i = 1; i <= last; ++i) passed.push_back(passed.back() + Distance(corners[i - 1], corners[i]));
    const float textureLength = style.TextureLength > 0 ? style.TextureLength * style.Width : passed.back();

    for (size_t i = 0; i <= last; ++i) {
        const Vec2F after = direction(i < last ? i : isLoop ? 0 : last - 1);
        const Vec2F before = direction(i > 0 ? i - 1 : isLoop ? last - 1 : 0);
        const Vec2F side = Across(before, after) * (style.Width / 2);
        const float along = textureLength == 0 ? 0 : passed[i] / textureLength;
        Vertices.push_back({corners[i] + side, {along, 1}, style.Tint});
        Vertices.push_back({corners[i] - side, {along, 0}, style.Tint});
        if (i == last) break;
        const auto first = static_cast<int32_t>(i * 2);
        Triangles.insert(Triangles.end(), {first, first + 2, first + 1, first + 1, first + 2, first + 3});
    }
}

std::vector<Vec2F> CirclePoints(Vec2F centre, float radius, int32_t count) {
    std::vector<Vec2F> points;
    for (int32_t i = 0; i < count; ++i) {
        points.push_back(centre +
                         Vec2F::FromAngle(360 * static_cast<float>(i) / static_cast<float>(count), radius));
    }
    return points;
}

}  // namespace vaylorn
