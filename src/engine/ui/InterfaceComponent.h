#pragma once

#include "engine/ui/RectTransform.h"

namespace vaylorn {

class Canvas;
class CanvasPainter;
struct ShownState;

/// Base of everything that shapes, shows or uses its rectangle. It takes part while it is enabled; a class
/// that overrides `OnEnable` or `OnDisable` calls these.
class InterfaceComponent : public Component {
public:
    FIELDS(Component)
    using NeededTransform = RectTransform;

    RectTransform& Rect() const { return static_cast<RectTransform&>(GetTransform()); }
    /// The nearest one above; empty outside of any.
    Ref<Canvas> GetCanvas() const;

    void OnEnable() override;
    void OnDisable() override;

protected:
    friend class Canvas;
    friend class Layout;

    // For the layout; see `Layout`. The height is asked for when the width is settled.

    virtual LayoutWish Wish(Axis) { return {}; }
    /// Of several that say something, the highest counts, and of equals the larger wish.
    virtual int32_t WishPriority() const { return 0; }
    /// Whether it sets its own rectangle's size.
    virtual bool FitsItself() const { return false; }
    virtual void Fit(Axis) {}
    /// What all parts of the object need together, and the size that `Fit` makes of it.
    const LayoutWish& WholeWish(Axis axis) const;
    void SetFittedLength(Axis axis, float length) const;
    virtual bool FollowsParent() const { return false; }
    /// A layout group leaves the object where it is.
    virtual bool IgnoresGroup() const { return false; }
    virtual bool ArrangesChildren() const { return false; }
    virtual void Arrange(Axis) {}
    /// The wishes, or what depends on them, may have become others.
    void LayoutChanged() const;

    // For the canvas, which shows the parts of each object in their order and then its children.

    /// Changes how the object and all below it are shown.
    virtual void Apply(ShownState&) const {}
    virtual void Draw(CanvasPainter&, const ShownState&) {}
    /// A canvas that shows the object in another order than the one around it.
    virtual bool IsDrawnApart() const { return false; }
    /// Whether the pointer meets something at a point of the object's own space.
    virtual bool IsHit(Vec2F) const { return false; }
    /// False keeps the pointer from the object and from all below it.
    virtual bool LetsRaysIn(Vec2F) const { return true; }
};

}  // namespace vaylorn
