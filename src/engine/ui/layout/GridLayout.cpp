#include "engine/ui/layout/GridLayout.h"

namespace vaylorn {

int32_t GridLayout::MemberCount() const {
    int32_t count = 0;
    ForEachMember([&](const RectTransform&) { ++count; });
    return count;
}

int32_t GridLayout::ColumnCount() const {
    if (_columns > 0) return _columns;
    const float step = _cellSize.X + _spacing.X;
    return step > 0 ? std::max(1, TruncateToInt((Room(Axis::X) + _spacing.X + 0.01f) / step)) : 1;
}

float GridLayout::LengthOf(Axis axis, int32_t cells) const {
    if (cells < 1) return 0;
    const auto count = static_cast<float>(cells);
    return count * Along(axis, _cellSize) + (count - 1) * Along(axis, _spacing);
}

LayoutWish GridLayout::Wish(Axis axis) {
    const float around = Along(axis, Padding().Size());
    const int32_t members = MemberCount();
    if (axis == Axis::X) {
        // Without a fixed number it can do with one column and would like about as many as rows.
        const int32_t wanted = _columns > 0 ? _columns : RoundToInt(std::ceil(std::sqrt(members)));
        const int32_t fewest = _columns > 0 ? _columns : std::min(members, 1);
        return {around + LengthOf(axis, fewest), around + LengthOf(axis, wanted), -1};
    }
    const int32_t columns = ColumnCount();
    const float height = around + LengthOf(axis, (members + columns - 1) / columns);
    return {height, height, -1};
}

void GridLayout::Arrange(Axis axis) {
    const int32_t members = MemberCount();
    const int32_t columns = ColumnCount();
    const int32_t cells = axis == Axis::X ? std::min(columns, members) : (members + columns - 1) / columns;
    const float start = PaddingBefore(axis) + (Room(axis) - LengthOf(axis, cells)) * FreePartBefore(axis);
    int32_t index = 0;
    ForEachMember([&](RectTransform& member) {
        const auto cell = static_cast<float>(axis == Axis::X ? index % columns : index / columns);
        Place(member, axis, start + cell * (Along(axis, _cellSize) + Along(axis, _spacing)),
              Along(axis, _cellSize));
        ++index;
    });
}

}  // namespace vaylorn
