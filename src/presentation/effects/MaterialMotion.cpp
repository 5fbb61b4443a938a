#include "presentation/effects/MaterialMotion.h"

namespace vaylorn {

namespace {

/// The first number counts in these for surfaces that want a part.
constexpr float wholeOfFirst = 15;

}  // namespace

void MaterialColorPulse::Start() {
    _renderer = Get<Renderer>();
    if (_renderer) _baseColour = _renderer->OwnMaterial().GetColour(Material::Tint);
}

void MaterialColorPulse::Update() {
    if (!_renderer) return;
    const auto glow = static_cast<float>(std::cos(Speed * Time::Now())) + 2;
    _renderer->OwnMaterial().Colours[Material::Tint] = _baseColour * Colour{glow, glow, glow, 1};
}

void UvScroller::Update() {
    _offset += Speed * Time::Delta();
    const Ref<Renderer> renderer = Get<Renderer>();
    if (!renderer || !renderer->IsEnabled() || MaterialIndex < 0) return;
    renderer->OwnMaterial(static_cast<size_t>(MaterialIndex)).Textures[TextureName].Offset = _offset;
}

void MaterialFloatDriver::Start() {
    if (Target) _renderer = Target->Get<Renderer>();
}

void MaterialFloatDriver::Update() {
    if (!_renderer) return;
    std::map<std::string, float>& numbers = _renderer->Overrides.Numbers;
    numbers[FirstNumber] = ValueA;
    numbers[FirstPartNumber] = ValueA / wholeOfFirst;
    numbers[SecondNumber] = ValueB;
}

}  // namespace vaylorn
