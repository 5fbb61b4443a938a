#include "ui/chart/TextureSpriteView.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

/// Of a drawing of a whole cell.
constexpr float worldUnitsPerPixel = 20;

}  // namespace

TextureSpriteView& TextureSpriteView::Spawn(Transform& parent) {
    return World::Get().Instantiate(Assets::Load<TextureSpriteView>("prefabs/chart/Picture"), parent);
}

void TextureSpriteView::ShowTexture(const SceneData& source) {
    if (!source.ChartTexture) return;
    _sprite.Texture = source.ChartTexture;
    _sprite.Pivot = {0.5f, 1};
    _sprite.PixelsPerUnit = 1 / worldUnitsPerPixel;
    Renderer->Sprite = _sprite;
}

void TextureSpriteView::ShowInset(const Ref<Texture>& texture, const ChartInset& inset) {
    if (!texture || inset.Area.Width <= 0 || inset.Area.Height <= 0) return;
    _sprite.Texture = texture;
    _sprite.Part = inset.Part;
    _sprite.Pivot = {-inset.Area.X / inset.Area.Width, -inset.Area.Y / inset.Area.Height};
    _sprite.PixelsPerUnit = inset.Part.Width / inset.Area.Width;
    Renderer->Sprite = _sprite;
}

}  // namespace vaylorn
