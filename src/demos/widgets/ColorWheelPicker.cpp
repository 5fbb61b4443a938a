#include "demos/widgets/ColorWheelPicker.h"

namespace vaylorn {

void ColorWheelPicker::Start() {
    _intensity = GetInChildren<Slider>();
    ApplyColour();
    ApplyIntensity();
}

void ColorWheelPicker::Update() {
    if (!PointerHoverHelper::TryBeginDrag(MouseButton::Left, _claim)) return;
    const std::vector<Ref<GameObject>> hits = PointerHoverHelper::RaycastUiAtPointer();
    if (!hits.empty() && hits.front() == &Object()) PickAt(Mouse::Position());
}

void ColorWheelPicker::PickAt(Vec2F screenPoint) {
    const RectTransform& rect = static_cast<RectTransform&>(GetTransform());
    const Vec2F point = rect.FromScreen(screenPoint);
    const RectF area = rect.Rect();
    const Ref<Sprite> wheel = Get<Image>()->Sprite();
    const RectF pixels = wheel->PixelArea();
    const auto x = TruncateToInt(pixels.X + (point.X - area.X) / area.Width * pixels.Width);
    const auto y = TruncateToInt(pixels.Y + (point.Y - area.Y) / area.Height * pixels.Height);
    _shown->SetColour(wheel->Texture->GetPixel(x, y));
    if (_marker) _marker->Position = {point.X, point.Y, _marker->Position.Z};
    ApplyColour();
}

void ColorWheelPicker::ApplyColour() {
    if (!_shown) return;
    for (const Ref<Light>& light : Lights) light->Tint = CurrentColour();
}

void ColorWheelPicker::ApplyIntensity() {
    if (!_intensity) return;
    for (const Ref<Light>& light : Lights) light->Intensity = CurrentIntensity();
}

bool ColorWheelPicker::IsMiddleDragOffUi() {
    return Mouse::IsHeld(MouseButton::Middle) && PointerHoverHelper::RaycastUiAtPointer().empty();
}

}  // namespace vaylorn
