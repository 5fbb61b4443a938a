#include "presentation/surfaces/UiParticleRenderer.h"

namespace vaylorn {

namespace {

/// No camera's mask has it.
constexpr int32_t unseenLayer = -1;

}  // namespace

void UiParticleRenderer::Awake() {
    _system = Get<ParticleSystem>();
    if (!_system) return SetEnabled(false);
    const Ref<Material> material = _system->Materials.empty() ? nullptr : _system->Materials.front();
    if (material) _texture = material->GetTexture(Material::MainTexture);
    if (!_texture && _system->Sprite) _texture = _system->Sprite->Texture;
    Object().Layer = unseenLayer;
}

void UiParticleRenderer::Draw(CanvasPainter& painter, const ShownState& state) {
    if (!_system) return;
    const Affine2F toOwn = _system->IsLocal ? Affine2F() : GetTransform().ToWorld().Inverse();
    const vaylorn::Colour colour = ShownColour(state);
    for (const Particle& particle : _system->Particles()) {
        const float size = _system->SizeOf(particle);
        const Affine2F place =
            state.ToPainter * Affine2F::From(toOwn.Apply(particle.Position), particle.Angle, {size, size});
        painter.AddQuad(_texture.TryGet(),
                        {place.Apply({-0.5f, -0.5f}), place.Apply({-0.5f, 0.5f}), place.Apply({0.5f, 0.5f}),
                         place.Apply({0.5f, -0.5f})},
                        _system->TextureAreaOf(particle), _system->TintOf(particle) * colour);
    }
}

}  // namespace vaylorn
