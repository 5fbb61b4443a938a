#pragma once

#include "chart/RegionData.h"
#include "engine/render/SpriteRenderer.h"

namespace vaylorn {

/// The drawing of a place on the chart. It is measured in units of the world: whoever places it scales it.
class TextureSpriteView final : public Component {
public:
    FIELDS(Component, Renderer)

    Ref<SpriteRenderer> Renderer;

    static TextureSpriteView& Spawn(Transform& parent);

    /// The whole texture hangs from the object by the middle of its top edge. Nothing changes without one.
    void ShowTexture(const SceneData& source);
    /// The object stands for the root of the scene.
    void ShowInset(const Ref<Texture>& texture, const ChartInset& inset);

private:
    Sprite _sprite;
};

}  // namespace vaylorn
