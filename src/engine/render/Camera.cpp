#include "engine/render/Camera.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/platform/Screen.h"
#include "engine/render/DrawOrder.h"
#include "engine/render/Gizmos.h"
#include "engine/render/Rendering.h"
#include "engine/render/WorldPainter.h"

namespace vaylorn {

namespace {

constexpr const char* mainTag = "MainCamera";

bool IsOn(int32_t layerMask, int32_t layer) {
    return layer >= 0 && layer < 32 && (static_cast<uint32_t>(layerMask) >> layer & 1) != 0;
}

}  // namespace

Ref<Camera> Camera::Main() {
    for (Camera* const camera : Instance<Camera>::All()) {
        if (camera->IsActiveAndEnabled() && camera->Object().Tag == mainTag) return camera;
    }
    return nullptr;
}

Scratch<Ref<Camera>> Camera::InDrawOrder() {
    // Pictures first: the screen may show them.
    const auto rank = [](const Ref<Camera>& camera) { return std::pair(!camera->Target, camera->Depth); };
    Scratch<Ref<Camera>> cameras;
    for (Camera* const camera : Instance<Camera>::All()) {
        if (!camera->IsActiveAndEnabled()) continue;
        cameras.emplace(std::ranges::upper_bound(cameras, rank(camera), {}, rank), camera);
    }
    return cameras;
}

RectF Camera::PixelArea() const { return PixelArea(Target ? Target->Size() : Screen::Size()); }

RectF Camera::PixelArea(Vec2F targetSize) const {
    return {Viewport.X * targetSize.X, Viewport.Y * targetSize.Y, Viewport.Width * targetSize.X,
            Viewport.Height * targetSize.Y};
}

Affine2F Camera::WorldToPixels(const RectF& pixels) const {
    const Affine2F own =
        Affine2F::From(GetTransform().WorldPosition().XY(), GetTransform().WorldAngle(), Vec2F::One);
    const float scale = OrthographicSize == 0 ? 0 : pixels.Height / 2 / OrthographicSize;
    return Affine2F::From(pixels.Center(), 0, {scale, scale}) * own.Inverse();
}

Vec3F Camera::ScreenToWorld(Vec3F point) const {
    return {WorldToPixels(PixelArea()).Inverse().Apply(point.XY()),
            GetTransform().WorldPosition().Z + point.Z};
}

Vec3F Camera::WorldToScreen(Vec3F point) const {
    return {WorldToPixels(PixelArea()).Apply(point.XY()), point.Z - GetTransform().WorldPosition().Z};
}

bool Camera::Sees(const Renderer& renderer) const {
    const RectF pixels = PixelArea();
    return IsOn(LayerMask, renderer.Object().Layer) &&
           Transformed(WorldToPixels(pixels).Inverse(), pixels).Overlaps(renderer.Bounds());
}

void Camera::Render() {
    if (!Target) throw InvalidArgument(Describe() + " has no picture to draw in");
    Draw(*PaintInto(*Target));
    FetchPixels(*Target);
}

void Camera::Draw(Painter& painter) {
    const RectF pixels = PixelArea(painter.TargetSize());
    const Affine2F toPixels = WorldToPixels(pixels);
    const RectF visible = Transformed(toPixels.Inverse(), pixels);
    painter.PushClip(pixels);
    if (Clears) painter.DrawRect(pixels, Background, nullptr, {}, BlendMode::None);
    DrawOrder order;
    for (Renderer* const renderer : Instance<Renderer>::All()) {
        if (!renderer->IsActiveAndEnabled() || !IsOn(LayerMask, renderer->Object().Layer)) continue;
        Guarded([&] { return renderer->Describe(); },
                [&] {
                    if (visible.Overlaps(renderer->Bounds())) order.Add(*renderer);
                });
    }
    WorldPainter world(painter, toPixels);
    order.Draw(world);
    Gizmos::Paint(world);
    world.Flush();
    painter.PopClip();
}

}  // namespace vaylorn
