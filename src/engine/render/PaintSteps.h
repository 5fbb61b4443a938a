#pragma once

// For the sources of this folder only.

#include <memory>
#include <vector>

#include "engine/render/Painter.h"
#include "engine/render/PixelClip.h"

namespace vaylorn {

/// What is to be painted, step by step. It can be compared with what was painted before, and painted in
/// parts. What a later step covers wholly is left out.
class PaintSteps {
public:
    /// Adds what it is told to paint.
    std::unique_ptr<Painter> Gather(Vec2F targetSize);

    size_t Count() const { return _steps.size(); }
    /// Nothing is left of what was there before.
    bool HidesOld() const { return !_steps.empty() && _steps.front().HidesOld; }
    /// How many steps are the same in both, from the first one on; so is what they show.
    size_t CountShared(const PaintSteps& other) const;
    bool operator==(const PaintSteps& other) const {
        return Count() == other.Count() && CountShared(other) == Count();
    }
    /// What the first steps paint, in pixels; those that are painted over count again.
    float Effort(size_t count) const;
    void Paint(Painter& painter, size_t first, size_t end) const;
    void Clear();

private:
    class Gatherer;
    struct Step {
        Ref<const Texture> Picture;
        uint32_t Version = 0;
        Texture::Filter Filtering = Texture::Filter::Smooth;
        BlendMode Blend = BlendMode::Alpha;
        PixelClip::Area Clip;
        bool HidesOld = false;
        // Behind its last ones; those of the next step follow.
        size_t VertexEnd = 0;
        size_t IndexEnd = 0;
    };

    std::span<const Vertex> VerticesOf(size_t step) const;
    std::span<const int32_t> IndicesOf(size_t step) const;
    bool IsSame(size_t step, const PaintSteps& other) const;

    std::vector<Step> _steps;
    std::vector<Vertex> _vertices;
    std::vector<int32_t> _indices;
};

}  // namespace vaylorn
