#include "engine/ui/WorldCanvas.h"

#include "engine/ui/Canvas.h"

namespace vaylorn {

RectF WorldCanvas::Bounds() const {
    const RectTransform* const rect = RectTransform::From(&GetTransform());
    if (!rect) return {};
    ShownState state;
    state.ToPainter = rect->ToWorld();
    return state.AreaOf(rect->Rect());
}

void WorldCanvas::Draw(Painter& painter) {
    if (const Ref<Canvas> canvas = Get<Canvas>()) canvas->DrawInWorld(painter);
}

}  // namespace vaylorn
