#include "presentation/scenery/TiledBackground.h"

#include "engine/render/Camera.h"

namespace vaylorn {

void ScrollingTileStrip::Layout(float offset) {
    const float scale = GetTransform().Scale.X;
    _offset = scale > 0 ? offset / scale : offset;
    const auto isShown = [](const Ref<SpriteRenderer>& tile) { return tile && tile->Sprite; };
    float total = 0;
    for (const Ref<SpriteRenderer>& tile : Tiles) total += isShown(tile) ? tile->Sprite->Bounds().Width : 0;
    if (total <= 0) return;

    const auto shift = static_cast<float>(std::fmod(static_cast<double>(_offset), total));
    float start = 0;
    for (const Ref<SpriteRenderer>& tile : Tiles) {
        if (!isShown(tile)) continue;
        const float width = tile->Sprite->Bounds().Width;
        float x = start + shift;
        if (x <= -width) {
            x += total;
        } else if (x > total) {
            x -= total;
        }
        tile->GetTransform().Position = {x - Anchor * total, 0, 0};
        start += width;
    }
}

void CameraRelativeBackground::Start() {
    if (CameraTransform) return;
    if (const Ref<Camera> camera = Camera::Main()) CameraTransform = camera->GetTransform();
}

void CameraRelativeBackground::Update() {
    if (!CameraTransform || !_strip) return;
    const Vec3F camera = CameraTransform->WorldPosition();
    _strip->Layout(HorizontalFactor * camera.X);
    GetTransform().Position.Y = VerticalFactor * camera.Y;
}

}  // namespace vaylorn
