#include "engine/ui/layout/LinearLayout.h"

namespace vaylorn {

void LinearLayout::SetControls(bool width, bool height) {
    Change(_controlsWidth, width);
    Change(_controlsHeight, height);
}

void LinearLayout::SetExpands(bool width, bool height) {
    Change(_expandsWidth, width);
    Change(_expandsHeight, height);
}

LayoutWish LinearLayout::MemberWish(const RectTransform& member, Axis axis) const {
    LayoutWish wish = WishOf(member, axis);
    if (!Controls(axis)) wish = {Along(axis, member.Rect().Size()), Along(axis, member.Rect().Size()), 0};
    if (Expands(axis)) wish.Flexible = std::max(wish.Flexible, 1.0f);
    return wish;
}

LayoutWish LinearLayout::Wish(Axis axis) {
    LayoutWish total{0, 0, 0};
    int members = 0;
    ForEachMember([&](const RectTransform& member) {
        const LayoutWish wish = MemberWish(member, axis);
        const auto add = [&](float& sum, float length) {
            sum = axis == _direction ? sum + length : std::max(sum, length);
        };
        add(total.Minimum, wish.Minimum);
        add(total.Preferred, wish.Preferred);
        add(total.Flexible, wish.Flexible);
        ++members;
    });
    const float gaps = axis == _direction && members > 1 ? static_cast<float>(members - 1) * _spacing : 0;
    const float around = Along(axis, Padding().Size()) + gaps;
    return {total.Minimum + around, total.Preferred + around, total.Flexible};
}

void LinearLayout::Arrange(Axis axis) { axis == _direction ? ArrangeInRow(axis) : ArrangeAcross(axis); }

void LinearLayout::ArrangeInRow(Axis axis) {
    const LayoutWish total = Wish(axis);
    const float around = Along(axis, Padding().Size());
    const float preferred = total.Preferred - around;
    const float minimum = total.Minimum - around;
    const float room = Room(axis);
    const float left = std::max(0.0f, room - preferred);
    const float perShare = total.Flexible > 0 ? left / total.Flexible : 0;
    const float grown = preferred > minimum ? Clamp01((room - minimum) / (preferred - minimum)) : 1;

    float start = PaddingBefore(axis);
    if (total.Flexible <= 0) start += left * FreePartBefore(axis);
    ForEachMember([&](RectTransform& member) {
        const LayoutWish wish = MemberWish(member, axis);
        const float share = wish.Minimum + (wish.Preferred - wish.Minimum) * grown + wish.Flexible * perShare;
        const float length = Controls(axis) ? share : wish.Preferred;
        Place(member, axis, start + (share - length) * FreePartBefore(axis), length);
        start += share + _spacing;
    });
}

void LinearLayout::ArrangeAcross(Axis axis) {
    const float room = Room(axis);
    ForEachMember([&](RectTransform& member) {
        const LayoutWish wish = MemberWish(member, axis);
        float length = wish.Preferred;
        if (Controls(axis)) {
            length =
                wish.Flexible > 0 ? std::max(room, wish.Minimum) : std::clamp(room, wish.Minimum, length);
        }
        Place(member, axis, PaddingBefore(axis) + (room - length) * FreePartBefore(axis), length);
    });
}

}  // namespace vaylorn
