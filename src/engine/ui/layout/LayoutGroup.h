#pragma once

#include "engine/base/Alignment.h"
#include "engine/ui/InterfaceComponent.h"
#include "engine/ui/layout/Layout.h"

namespace vaylorn {

/// Gives the children of its object their places. Children that are inactive or were destroyed take none.
class LayoutGroup : public InterfaceComponent {
public:
    FIELDS(InterfaceComponent, _padding, _alignment)

    const vaylorn::Padding& Padding() const { return _padding; }
    void SetPadding(const vaylorn::Padding& padding) { Change(_padding, padding); }
    Align Alignment() const { return _alignment; }
    void SetAlignment(Align alignment) { Change(_alignment, alignment); }

protected:
    bool ArrangesChildren() const final { return true; }

    template <class Value>
    void Change(Value& place, const Value& value) {
        if (place == value) return;
        place = value;
        LayoutChanged();
    }
    template <class Visit>
    void ForEachMember(const Visit& visit) const {
        Rect().ForEachChildRect([&](RectTransform& child) {
            if (child.Object().IsActiveSelf() && !Layout::IgnoresGroup(child)) visit(child);
        });
    }
    static const LayoutWish& WishOf(const RectTransform& member, Axis axis) {
        return member._layout.Wishes[static_cast<size_t>(axis)];
    }
    /// `start` counts from the left or the top.
    static void Place(RectTransform& member, Axis axis, float start, float length) {
        member.SetSpan(axis, start, length);
    }
    /// Before the first member: the left or the upper one.
    float PaddingBefore(Axis axis) const { return axis == Axis::X ? _padding.Left : _padding.Top; }
    /// Inside the padding.
    float Room(Axis axis) const;
    /// What part of free room goes before the members.
    float FreePartBefore(Axis axis) const;

private:
    vaylorn::Padding _padding;
    Align _alignment = Align::TopLeft;
};

}  // namespace vaylorn
