#include "presentation/surfaces/PlanarReflectionRenderer.h"

#include "engine/base/Scratch.h"
#include "engine/objects/World.h"
#include "engine/render/Rendering.h"
#include "engine/time/Time.h"
#include "presentation/surfaces/MaterialPropertyAccessor.h"

namespace vaylorn {

namespace {

/// Lets a camera draw its view into a picture of another shape.
class StretchedPainter final : public Painter {
public:
    StretchedPainter(Painter& target, Vec2F size)
        : _target(target),
          _size(size),
          _scale{target.TargetSize().X / size.X, target.TargetSize().Y / size.Y} {}

    Vec2F TargetSize() const override { return _size; }
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                       std::span<const int32_t> indices, BlendMode blend) override {
        _vertices.assign(vertices.begin(), vertices.end());
        for (Vertex& vertex : _vertices) vertex.Position = Stretched(vertex.Position);
        _target.DrawTriangles(texture, _vertices, indices, blend);
    }
    void PushClip(const RectF& area) override {
        _target.PushClip(
            RectF::FromCorners(Stretched(area.Position()), Stretched({area.XMax(), area.YMax()})));
    }
    void PopClip() override { _target.PopClip(); }

private:
    Vec2F Stretched(Vec2F point) const { return {point.X * _scale.X, point.Y * _scale.Y}; }

    Painter& _target;
    Vec2F _size;
    Vec2F _scale;
    Scratch<Vertex> _vertices;
};

}  // namespace

struct PlanarReflectionRenderer::Reflection {
    Ref<Camera> Viewer;
    Ref<Camera> Hidden;
    std::unique_ptr<Texture> Picture;
    int64_t DrawnFrame = -1;
};

std::vector<PlanarReflectionRenderer::Reflection>& PlanarReflectionRenderer::Reflections() {
    static std::vector<Reflection> reflections;
    return reflections;
}

void PlanarReflectionRenderer::SetTextureWidth(int32_t width) {
    for (const auto& one : World::Get().FindAll<PlanarReflectionRenderer>(true)) one->TextureWidth = width;
}

void PlanarReflectionRenderer::SetTextureHeight(int32_t height) {
    for (const auto& one : World::Get().FindAll<PlanarReflectionRenderer>(true)) one->TextureHeight = height;
}

Ref<Camera> PlanarReflectionRenderer::FindReflectionCamera(const Ref<Camera>& camera) {
    const auto found = std::ranges::find(Reflections(), camera, &Reflection::Viewer);
    return camera && found != Reflections().end() ? found->Hidden : nullptr;
}

void PlanarReflectionRenderer::Cleanup() {
    for (const Reflection& reflection : std::exchange(Reflections(), {})) {
        if (reflection.Hidden) World::Get().Destroy(reflection.Hidden->Object());
    }
}

void PlanarReflectionRenderer::OnEnable() {
    _surface = Get<Renderer>();
    _cameras = CameraWillDraw().Subscribe([this](const Ref<Camera>& camera) {
        if (IsAlive() && _surface && camera->Sees(*_surface)) ShowReflection(*camera);
    });
}

void PlanarReflectionRenderer::OnDisable() {
    _cameras.Dispose();
    Cleanup();
}

void PlanarReflectionRenderer::Update() {
    constexpr MaterialProperty<Colour> waves = MaterialPropertyAccessor::WaveOffset;
    const auto now = static_cast<float>(Time::Now());
    for (const Ref<Material>& material : _surface->Materials) {
        if (!material || !material->Has(waves.Name)) continue;
        const Colour speed = waves.Get(material);
        waves.Set(material, {speed.R, speed.G, now * speed.R, now * speed.G});
    }
}

PlanarReflectionRenderer::Reflection& PlanarReflectionRenderer::ReflectionFor(Camera& camera) const {
    std::erase_if(Reflections(), [](const Reflection& one) { return !one.Hidden; });
    const auto found = std::ranges::find(Reflections(), Ref<Camera>(camera), &Reflection::Viewer);
    if (found != Reflections().end()) return *found;

    Camera& hidden =
        World::Get().Create("Reflection for " + Object().Name, camera.GetTransform()).Add<Camera>();
    hidden.SetEnabled(false);
    hidden.Background = camera.Background;
    hidden.LayerMask = CullingMask >= 0 ? CullingMask : camera.LayerMask & ~(1 << Object().Layer);
    Reflections().push_back({camera, hidden, std::make_unique<Texture>(TextureWidth, TextureHeight)});
    hidden.Target = *Reflections().back().Picture;
    return Reflections().back();
}

void PlanarReflectionRenderer::ShowReflection(Camera& camera) const {
    Reflection& reflection = ReflectionFor(camera);
    if (std::exchange(reflection.DrawnFrame, Time::Frame()) != Time::Frame()) {
        reflection.Hidden->OrthographicSize = camera.OrthographicSize;
        const std::unique_ptr<Painter> picture = PaintInto(*reflection.Picture);
        StretchedPainter painter(*picture, camera.PixelArea().Size());
        reflection.Hidden->Draw(painter);
    }
    for (const Ref<Material>& material : _surface->Materials) {
        if (!material || !material->Has(Material::MainTexture)) continue;
        MaterialPropertyAccessor::MainTexture.Set(material, *reflection.Picture);
    }
}

}  // namespace vaylorn
