#include "engine/render/Painter.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/render/Overlays.h"
#include "engine/render/Quad.h"

namespace vaylorn {

namespace {

std::vector<Ref<Overlay>>& Known() {
    static std::vector<Ref<Overlay>> overlays;
    return overlays;
}

}  // namespace

void Painter::DrawRect(const RectF& area, Colour tint, const Texture* texture, const RectF& part,
                       BlendMode blend) {
    DrawTriangles(texture, QuadCorners(area, part, tint), QuadTriangles, blend);
}

void AddOverlay(Ref<Overlay> overlay) {
    RemoveOverlay(overlay);
    Known().push_back(std::move(overlay));
}

void RemoveOverlay(const Ref<Overlay>& overlay) { std::erase(Known(), overlay); }

void DrawOverlays(const PaintStart& start) {
    std::erase_if(Known(), [](const Ref<Overlay>& overlay) { return !overlay; });
    // Drawing one may bring or end others.
    std::vector<std::pair<int32_t, Ref<Overlay>>> overlays;
    for (const Ref<Overlay>& overlay : Known()) overlays.emplace_back(overlay->OverlayOrder(), overlay);
    std::stable_sort(overlays.begin(), overlays.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });
    for (const auto& [order, overlay] : overlays) {
        if (overlay) Guarded("an overlay", [&] { overlay->DrawOverlay(*start()); });
    }
}

}  // namespace vaylorn
