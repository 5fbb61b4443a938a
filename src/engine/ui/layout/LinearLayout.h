#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace vaylorn {

/// Puts the children one after the other. They get the sizes that they prefer, or less when room is short;
/// what is left over goes to those that are flexible, or to all.
class LinearLayout : public LayoutGroup {
public:
    FIELDS(LayoutGroup, _spacing, _controlsWidth, _controlsHeight, _expandsWidth, _expandsHeight)

    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Change(_spacing, spacing); }
    /// Where it doesn't control a size, children keep theirs and only get places. Both are on at first.
    void SetControls(bool width, bool height);
    /// All children share the room that is left over. Both are off at first.
    void SetExpands(bool width, bool height);

protected:
    explicit LinearLayout(Axis direction) : _direction(direction) {}

    LayoutWish Wish(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    bool Controls(Axis axis) const { return axis == Axis::X ? _controlsWidth : _controlsHeight; }
    bool Expands(Axis axis) const { return axis == Axis::X ? _expandsWidth : _expandsHeight; }
    /// What the layout counts with for a member.
    LayoutWish MemberWish(const RectTransform& member, Axis axis) const;
    void ArrangeInRow(Axis axis);
    void ArrangeAcross(Axis axis);

    Axis _direction;
    float _spacing = 0;
    bool _controlsWidth = true;
    bool _controlsHeight = true;
    bool _expandsWidth = false;
    bool _expandsHeight = false;
};

class VerticalLayout final : public LinearLayout {
public:
    FIELDS(LinearLayout)
    VerticalLayout() : LinearLayout(Axis::Y) {}
};

class HorizontalLayout final : public LinearLayout {
public:
    FIELDS(LinearLayout)
    HorizontalLayout() : LinearLayout(Axis::X) {}
};

}  // namespace vaylorn
