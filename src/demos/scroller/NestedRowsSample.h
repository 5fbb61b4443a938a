#pragma once

#include "demos/scroller/ScrollerSample.h"
#include "engine/ui/controls/Slider.h"

namespace vaylorn {

/// A scroll view inside another one: drags across its own direction go to those above it.
class NestedDragScrollRect final : public ScrollView {
public:
    FIELDS(ScrollView)

    void OnPotentialDrag(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

private:
    void TellAncestors(void (IDragHandler::*handler)(const PointerEvent&), const PointerEvent& event) const;

    bool _routesToParent = false;
};

struct NestedRow {
    std::vector<std::shared_ptr<SampleItem>> Items;
    /// How far it is scrolled, from 0 to 1; its view forgets that.
    float Position = 0;
};

/// A cell that is a list itself.
class NestedRowView final : public RecyclingCellView, public IRecyclingScrollerDataSource {
public:
    FIELDS(RecyclingCellView, _scroller, _cell)

    /// `scrolled` is told the row's new position.
    void SetData(std::shared_ptr<NestedRow> row, std::function<void(float)> scrolled);
    void RefreshCell() override;

    int32_t GetItemCount(RecyclingScroller&) override { return static_cast<int32_t>(_row->Items.size()); }
    float GetItemSize(RecyclingScroller&, int32_t) override;
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;

    void Awake() override;
    void Update() override;

private:
    Ref<RecyclingScroller> _scroller;
    Ref<TextCellView> _cell;
    std::shared_ptr<NestedRow> _row;
    std::function<void(float)> _scrolled;
    /// It gets its row before it has its width.
    bool _isReloadDue = false;
};

/// Rows that scroll sideways: each by itself, or with a master slider all as one.
class NestedRowsSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample, _master)

    int32_t GetItemCount(RecyclingScroller&) override { return static_cast<int32_t>(_rows.size()); }
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;

private:
    void BuildItems() override;
    void MoveAllRows(float position);

    Ref<Slider> _master;
    std::vector<std::shared_ptr<NestedRow>> _rows;
};

}  // namespace vaylorn
