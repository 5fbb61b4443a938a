#include "engine/render/Painter.h"

#include <algorithm>
#include <memory_resource>

#include "engine/base/Log.h"
#include "engine/base/Scratch.h"
#include "engine/render/Overlays.h"
#include "engine/render/Quad.h"

namespace vaylorn {

namespace {

std::vector<Ref<Overlay>>& Known() {
    static std::vector<Ref<Overlay>> overlays;
    return overlays;
}

std::pmr::memory_resource& Places() {
    static std::pmr::unsynchronized_pool_resource places;
    return places;
}

}  // namespace

void* Painter::operator new(size_t size) { return Places().allocate(size); }
void Painter::operator delete(void* place, size_t size) { Places().deallocate(place, size); }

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
    Scratch<Ref<Overlay>> overlays;
    const auto orderOf = [](const Ref<Overlay>& overlay) { return overlay->OverlayOrder(); };
    for (const Ref<Overlay>& overlay : Known()) {
        overlays.insert(std::ranges::upper_bound(overlays, orderOf(overlay), {}, orderOf), overlay);
    }
    for (const Ref<Overlay>& overlay : overlays) {
        if (overlay) Guarded("an overlay", [&] { overlay->DrawOverlay(*start()); });
    }
}

}  // namespace vaylorn
