#include "engine/render/PaintSteps.h"

#include <cstring>

#include "engine/render/Quad.h"

namespace vaylorn {

namespace {

template <class Item>
bool AreSame(std::span<const Item> a, std::span<const Item> b) {
    return a.size() == b.size() && std::memcmp(a.data(), b.data(), a.size_bytes()) == 0;
}

/// Nothing that was painted before shines through.
bool HidesAll(const Texture* texture, std::span<const Vertex> vertices, std::span<const int32_t> indices,
              BlendMode blend, Vec2F size) {
    const bool isPlain = !texture && blend == BlendMode::Alpha;
    if (blend != BlendMode::None && !isPlain) return false;
    const auto isOpaque = [](const Vertex& corner) { return corner.Tint.A >= 1; };
    for (; indices.size() >= 6; indices = indices.subspan(3)) {
        const auto quad = FindQuad(vertices, indices);
        if (quad && CoversAll(*quad, size) && (!isPlain || std::ranges::all_of(*quad, isOpaque))) return true;
    }
    return false;
}

}  // namespace

class PaintSteps::Gatherer final : public Painter {
public:
    Gatherer(PaintSteps& steps, Vec2F size)
        : _steps(steps), _size(size), _clip(RoundToInt(size.X), RoundToInt(size.Y)) {}

    Vec2F TargetSize() const override { return _size; }
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                       std::span<const int32_t> indices, BlendMode blend) override {
        const PixelClip::Area& clip = _clip.Current();
        if (clip.IsEmpty() || indices.empty() || (texture && texture->IsEmpty())) return;
        const bool hidesOld = clip == _clip.Whole() && HidesAll(texture, vertices, indices, blend, _size);
        if (hidesOld) _steps.Clear();
        _steps._vertices.insert(_steps._vertices.end(), vertices.begin(), vertices.end());
        _steps._indices.insert(_steps._indices.end(), indices.begin(), indices.end());
        _steps._steps.push_back({texture, texture ? texture->Version() : 0,
                                 texture ? texture->Filtering : Texture::Filter::Smooth, blend, clip,
                                 hidesOld, _steps._vertices.size(), _steps._indices.size()});
    }
    void PushClip(const RectF& area) override { _clip.Push(area); }
    void PopClip() override { _clip.Pop(); }

private:
    PaintSteps& _steps;
    Vec2F _size;
    PixelClip _clip;
};

std::unique_ptr<Painter> PaintSteps::Gather(Vec2F targetSize) {
    return std::make_unique<Gatherer>(*this, targetSize);
}

std::span<const Vertex> PaintSteps::VerticesOf(size_t step) const {
    const size_t first = step == 0 ? 0 : _steps[step - 1].VertexEnd;
    return std::span(_vertices).subspan(first, _steps[step].VertexEnd - first);
}

std::span<const int32_t> PaintSteps::IndicesOf(size_t step) const {
    const size_t first = step == 0 ? 0 : _steps[step - 1].IndexEnd;
    return std::span(_indices).subspan(first, _steps[step].IndexEnd - first);
}

bool PaintSteps::IsSame(size_t step, const PaintSteps& other) const {
    const Step& own = _steps[step];
    const Step& others = other._steps[step];
    return own.Picture == others.Picture && own.Version == others.Version &&
           own.Filtering == others.Filtering && own.Blend == others.Blend && own.Clip == others.Clip &&
           AreSame(VerticesOf(step), other.VerticesOf(step)) &&
           AreSame(IndicesOf(step), other.IndicesOf(step));
}

size_t PaintSteps::CountShared(const PaintSteps& other) const {
    const size_t most = std::min(Count(), other.Count());
    size_t count = 0;
    while (count < most && IsSame(count, other)) ++count;
    return count;
}

float PaintSteps::Effort(size_t count) const {
    float pixels = 0;
    for (size_t step = 0; step < count; ++step) {
        const std::span<const Vertex> vertices = VerticesOf(step);
        const std::span<const int32_t> corners = IndicesOf(step);
        const PixelClip::Area& clip = _steps[step].Clip;
        const auto most = static_cast<float>((clip.Right - clip.Left) * (clip.Top - clip.Bottom));
        for (size_t i = 0; i + 3 <= corners.size(); i += 3) {
            const Vec2F a = vertices[corners[i]].Position;
            const Vec2F b = vertices[corners[i + 1]].Position - a;
            const Vec2F c = vertices[corners[i + 2]].Position - a;
            pixels += std::min(std::abs(b.X * c.Y - b.Y * c.X) / 2, most);
        }
    }
    return pixels;
}

void PaintSteps::Paint(Painter& painter, size_t first, size_t end) const {
    for (size_t i = first; i < end; ++i) {
        const Step& step = _steps[i];
        // It was let go while the rest of the frame was gathered.
        if (step.Version != 0 && !step.Picture) continue;
        const auto edge = [](int32_t pixel) { return static_cast<float>(pixel); };
        painter.PushClip(RectF::FromCorners({edge(step.Clip.Left), edge(step.Clip.Bottom)},
                                            {edge(step.Clip.Right), edge(step.Clip.Top)}));
        painter.DrawTriangles(step.Picture.TryGet(), VerticesOf(i), IndicesOf(i), step.Blend);
        painter.PopClip();
    }
}

void PaintSteps::Clear() {
    _steps.clear();
    _vertices.clear();
    _indices.clear();
}

}  // namespace vaylorn
