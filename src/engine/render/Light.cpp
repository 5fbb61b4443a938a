#include "engine/render/Light.h"

namespace vaylorn {

namespace {

Colour ambient;

}  // namespace

Colour Light::Ambient() { return ambient; }
void Light::SetAmbient(Colour colour) { ambient = colour.WithAlpha(1); }
bool Light::IsDark() { return ambient.R < 1 || ambient.G < 1 || ambient.B < 1; }

Colour Light::At(Vec2F point) {
    Colour sum = ambient;
    for (const Light* const light : Instance<Light>::All()) {
        if (!light->IsActiveAndEnabled() || light->Range <= 0) continue;
        const float distance = Distance(light->GetTransform().WorldPosition().XY(), point);
        const float strength = Clamp01(1 - distance / light->Range) * light->Intensity;
        sum.R += light->Tint.R * strength;
        sum.G += light->Tint.G * strength;
        sum.B += light->Tint.B * strength;
    }
    return {Clamp01(sum.R), Clamp01(sum.G), Clamp01(sum.B), 1};
}

}  // namespace vaylorn
