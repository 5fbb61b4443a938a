#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace vaylorn {

/// Puts the children into rows of cells that are all alike.
class GridLayout final : public LayoutGroup {
public:
    FIELDS(LayoutGroup, _cellSize, _spacing, _columns)

    Vec2F CellSize() const { return _cellSize; }
    void SetCellSize(Vec2F size) { Change(_cellSize, size); }
    Vec2F Spacing() const { return _spacing; }
    void SetSpacing(Vec2F spacing) { Change(_spacing, spacing); }
    /// Cells in a row; 0 for as many as there is room for.
    int32_t Columns() const { return _columns; }
    void SetColumns(int32_t columns) { Change(_columns, columns); }
    /// In the present width.
    int32_t ColumnCount() const;

protected:
    LayoutWish Wish(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    int32_t MemberCount() const;
    float LengthOf(Axis axis, int32_t cells) const;

    Vec2F _cellSize = {100, 100};
    Vec2F _spacing;
    int32_t _columns = 0;
};

}  // namespace vaylorn
