#pragma once

#include "engine/ui/RectTransform.h"

namespace vaylorn {

/// The root of a cell's prefab: it shows one item of a `RecyclingScroller` after the other.
class RecyclingCellView : public Component {
public:
    FIELDS(Component, ReuseKey)
    using NeededTransform = RectTransform;

    /// Views with the same key can stand in for each other.
    std::string ReuseKey;

    /// Counts the copies of a looping list too.
    int32_t CellIndex() const { return _cellIndex; }
    int32_t ItemIndex() const { return _itemIndex; }
    /// In view, not in the pool.
    bool IsActive() const { return _isActive; }

    /// Shows its item again, which may have changed.
    virtual void RefreshCell() {}

private:
    friend class RecyclingScroller;

    int32_t _cellIndex = 0;
    int32_t _itemIndex = 0;
    bool _isActive = false;
};

}  // namespace vaylorn
