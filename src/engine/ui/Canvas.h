#pragma once

#include "engine/ui/CanvasPainter.h"
#include "engine/ui/InterfaceComponent.h"

namespace vaylorn {

/// Shows the interface below its object. One unit of the world is one pixel of the screen there, from the
/// lower left corner. A canvas inside another one is a part of it, and is drawn in its place unless it has an
/// order of its own; then it is also outside of all masks above it.
class Canvas final : public InterfaceComponent, public Overlay {
public:
    FIELDS(InterfaceComponent, _order, _hasOwnOrder, _referenceSize)

    /// Higher ones are in front.
    int32_t Order() const { return _order; }
    void SetOrder(int32_t order);
    /// The screen size for which its objects are made: on others they grow and shrink so that it fits in.
    /// Zero for pixels.
    Vec2F ReferenceSize() const { return _referenceSize; }
    void SetReferenceSize(Vec2F size);
    /// Pixels to a unit of its objects.
    float ScaleFactor() const;
    /// The same for the interface at large.
    static float PixelsPerUnit();
    /// The outermost canvas above, or itself.
    const Canvas& Root() const;

    /// The place in the world of a point of the screen: the same, but for canvases that cameras show.
    Vec2F ToWorldPoint(Vec2F screenPoint) const;
    Vec2F ToScreenPoint(Vec2F worldPoint) const;
    /// Adds what a pointer meets at a point of the screen, topmost first.
    static void CastRayThroughAll(Vec2F point, std::vector<Ref<GameObject>>& hits);

    void OnEnable() override;
    void OnDisable() override;
    int32_t OverlayOrder() const override { return _order; }
    void DrawOverlay(Painter& painter) override;
    void DrawInWorld(Painter& painter);

protected:
    bool IsDrawnApart() const override { return _hasOwnOrder; }

private:
    bool IsRoot() const { return &Root() == this; }
    bool IsInWorld() const;
    void Show(Painter& painter, const RectF& window);
    void Enlist();
    void FitScreen();
    /// What the objects above make of the canvas.
    ShownState StateAbove(const RectF& window) const;
    /// False when nothing of the object and those below it can be seen.
    static bool Enter(const RectTransform& rect, ShownState& state);
    /// A canvas with an order of its own comes at another time.
    bool BelongsToOther(const RectTransform& rect) const;
    void Draw(RectTransform& rect, ShownState state);
    void CastRay(const RectTransform& rect, ShownState state, Vec2F point,
                 std::vector<Ref<GameObject>>& hits) const;

    int32_t _order = 0;
    bool _hasOwnOrder = false;
    Vec2F _referenceSize = {1920, 1080};
    CanvasPainter _painter;
    Subscription _resizes;
};

}  // namespace vaylorn
