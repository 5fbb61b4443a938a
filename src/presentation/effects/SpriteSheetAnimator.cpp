#include "presentation/effects/SpriteSheetAnimator.h"

namespace vaylorn {

void SpriteSheetAnimator::Start() {
    _renderer = Get<Renderer>();
    if (!_renderer) return;
    if (const Ref<Texture> sheet = _renderer->OwnMaterial().GetTexture(Material::MainTexture)) Split(*sheet);
    _startTime = Time::Now();
}

void SpriteSheetAnimator::Split(const Texture& sheet) {
    if (Columns < 1 || Rows < 1) return;
    const int32_t width = sheet.Width() / Columns, height = sheet.Height() / Rows;
    const int32_t count = std::min(FrameCount, Columns * Rows);
    for (int32_t i = 0; i < count; ++i) {
        const int32_t row = Rows - 1 - i / Columns;
        _frames.push_back(sheet.CopyArea(i % Columns * width, row * height, width, height));
    }
}

void SpriteSheetAnimator::Update() {
    if (_frames.empty() || !_renderer) return;
    const double played = (Time::Now() - _startTime) * FramesPerSecond;
    const auto frame =
        static_cast<size_t>(std::fmod(std::max(played, 0.0), static_cast<double>(_frames.size())));
    _offset += ScrollSpeed * Time::Delta();
    SurfaceTexture& surface = _renderer->OwnMaterial().Textures[Material::MainTexture];
    surface.Texture = *_frames[frame];
    surface.Offset = _offset;
    surface.Scale = TextureScale;
}

}  // namespace vaylorn
