#pragma once

#include <array>

#include "engine/objects/GameObject.h"

namespace vaylorn {

class InterfaceComponent;

enum class Axis { X, Y };

/// The part of `v` along an axis.
inline float& Along(Axis axis, Vec2F& v) { return axis == Axis::X ? v.X : v.Y; }
inline float Along(Axis axis, const Vec2F& v) { return axis == Axis::X ? v.X : v.Y; }

/// Usual ways to hold a rectangle in its parent's: at a point, stretched along an edge, or filling it.
enum class Anchor {
    None,
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
    FillTop,
    FillBottom,
    FillLeft,
    FillRight,
    Fill
};
ENUM_NAMES(Anchor, None, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight,
           FillTop, FillBottom, FillLeft, FillRight, Fill)

/// How long something needs to be; −1 where it doesn't say.
struct LayoutWish {
    float Minimum = -1;
    float Preferred = -1;
    /// Its share of what is left over.
    float Flexible = -1;
};

/// The place of an interface object: a rectangle that follows its parent's. The anchors are two points of the
/// parent's rectangle, from 0 to 1; where they differ, the rectangle stretches with it. Everything holds at
/// once, also for children. In files "Anchor" sets the anchors and the pivot together:
///
///     "RectTransform": {"Anchor": "FillTop", "Size": [0, 60]}
class RectTransform final : public Transform {
public:
    using DescribedBase = Transform;
    VAYLORN_CLASS_FACTS(RectTransform)
    void VisitFields(FieldVisitor& visitor) override;

    /// Null for a transform of another kind.
    static RectTransform* From(Transform* transform);

    Vec2F AnchorMin() const { return _anchorMin; }
    Vec2F AnchorMax() const { return _anchorMax; }
    void SetAnchors(Vec2F minimum, Vec2F maximum);
    /// Along the edges that it stretches between it gets the parent's length.
    void SetAnchors(Anchor anchor);
    /// The rectangle's own zero point, around which it turns and grows: 0, 0 is its lower left corner.
    Vec2F Pivot() const { return _pivot; }
    void SetPivot(Vec2F pivot);
    /// Where the pivot is, seen from its place between the anchors.
    Vec2F AnchoredPosition() const;
    void SetAnchoredPosition(Vec2F position);
    /// How much larger than the span between its anchors the rectangle is: its whole size when they are one
    /// point.
    Vec2F Size() const { return _size; }
    void SetSize(Vec2F size);
    /// Where the lower left corner is, seen from the lower left anchor, and the same for the upper right.
    Vec2F OffsetMin() const;
    Vec2F OffsetMax() const;
    void SetOffsetMin(Vec2F offset);
    void SetOffsetMax(Vec2F offset);

    /// In its own space, where the pivot is zero.
    RectF Rect() const;
    float Width() const { return FullSize().X; }
    float Height() const { return FullSize().Y; }
    /// The whole length, whatever the anchors.
    void SetLength(Axis axis, float length);
    /// Bottom left, top left, top right, bottom right.
    std::array<Vec3F, 4> WorldCorners() const;
    /// A point of the screen in the rectangle's own space.
    Vec2F FromScreen(Vec2F point) const;
    bool ContainsScreenPoint(Vec2F point) const { return Rect().Contains(FromScreen(point)); }
    void SetWorldPosition(Vec3F position) override;

    /// Null at the top, and below a transform of another kind.
    RectTransform* ParentRect() const { return From(Above()); }
    template <class Visit>
    void ForEachChildRect(const Visit& visit) const {
        for (size_t i = 0; i < ChildCount(); ++i) {
            if (RectTransform* const child = From(&Child(i))) visit(*child);
        }
    }

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsAnimated() override { Place(); }

protected:
    void OnHierarchyChanged() override;

private:
    friend class InterfaceComponent;
    friend class Layout;
    friend class LayoutGroup;
    friend class Canvas;

    /// What the layout knows about the rectangle; see `Layout`.
    struct LayoutState {
        /// By axis, as all the others.
        std::array<LayoutWish, 2> Wishes;
        std::array<bool, 2> IsMeasured{};
        std::array<bool, 2> IsArranged{};
        bool IsQueued = false;
    };

    Vec2F FullSize() const;
    /// The size that was set, not the one that a layout gave.
    Vec2F GivenSize() const;
    /// For the layout: the anchors go to the upper left corner, from which `start` counts.
    void SetSpan(Axis axis, float start, float length);
    void SetLayoutLength(Axis axis, float length);
    /// Where the pivot is in the parent's space when the anchored position is zero.
    Vec2F AnchorPlace() const;
    /// The position can be written as that of any transform.
    void TakeOverPosition();
    void Place();

    /// Only while fields are read.
    Anchor _anchor = Anchor::None;
    Vec2F _anchorMin = {0.5f, 0.5f};
    Vec2F _anchorMax = {0.5f, 0.5f};
    Vec2F _pivot = {0.5f, 0.5f};
    Vec2F _anchoredPosition;
    Vec2F _size = {100, 100};
    /// Before a layout changed it; −1 where none did.
    Vec2F _givenSize = {-1, -1};

    Vec2F _lastPosition;
    Vec2F _lastSize = {-1, -1};
    Vec2F _lastPivot;

    bool _isBeingArranged = false;
    /// The components that shape or show the rectangle, while they are enabled.
    std::vector<InterfaceComponent*> _parts;
    LayoutState _layout;
};

}  // namespace vaylorn
