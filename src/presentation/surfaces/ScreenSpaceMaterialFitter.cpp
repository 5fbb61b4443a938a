#include "presentation/surfaces/ScreenSpaceMaterialFitter.h"

#include "engine/platform/Screen.h"

namespace vaylorn {

void ScreenSpaceMaterialFitter::Start() {
    Graphic& graphic = *Get<Graphic>();
    if (InstanceMaterial) {
        _copy = std::make_unique<Material>(*graphic.Surface());
        graphic.SetSurface(*_copy);
    }
    _material = graphic.Surface();
}

void ScreenSpaceMaterialFitter::Update() {
    const auto& rect = static_cast<const RectTransform&>(GetTransform());
    const Vec2F screen = Screen::Size();
    const Vec3F position = rect.WorldPosition();
    const Vec3F scale = rect.WorldScale();
    const std::array values = {
        screen.Y, screen.X, position.X, position.Y, scale.Y * rect.Height(), scale.X * rect.Width()};
    for (size_t i = 0; i < values.size(); ++i) {
        if (values[i] != _written[i]) _material->Numbers[Names[i]] = _written[i] = values[i];
    }
}

}  // namespace vaylorn
