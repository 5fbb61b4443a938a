#include "world/WorldLabels.h"

namespace vaylorn {

void ColliderTextSizeScaler::OnEnable() {
    _changes = _state->IsTextLarge.Subscribe([this](bool isLarge) { Apply(isLarge); });
}

void ColliderTextSizeScaler::Apply(bool isLarge) const {
    WorldText& text = *Get<WorldText>();
    text.Format.FontSize = _size * (isLarge ? LargeTextFactor : 1);
    if (Collider) Collider->Size = text.TextBounds().Size();
}

void AspectFieldOfView::Update() {
    Camera& camera = *Get<Camera>();
    const RectF area = camera.PixelArea();
    if (area.Width > 0) camera.OrthographicSize = _size * area.Height / area.Width;
}

}  // namespace vaylorn
