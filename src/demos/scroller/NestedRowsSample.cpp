#include "demos/scroller/NestedRowsSample.h"

namespace vaylorn {

namespace {

constexpr int32_t itemsInRow = 20;
constexpr float nestedItemSize = 100;
/// A row that is this near to its place has not been moved by anybody.
constexpr float samePosition = 1e-4f;

}  // namespace

void NestedDragScrollRect::TellAncestors(void (IDragHandler::*handler)(const PointerEvent&),
                                         const PointerEvent& event) const {
    for (Ref<Transform> above = GetTransform().Parent(); above; above = above->Parent()) {
        EventSystem::Tell<IDragHandler>(above->Object(), handler, event);
    }
}

void NestedDragScrollRect::OnPotentialDrag(const PointerEvent& event) {
    TellAncestors(&IDragHandler::OnPotentialDrag, event);
    ScrollView::OnPotentialDrag(event);
}

void NestedDragScrollRect::OnBeginDrag(const PointerEvent& event) {
    const float sideways = std::abs(event.Delta.X) - std::abs(event.Delta.Y);
    _routesToParent = (!IsHorizontal() && sideways > 0) || (!IsVertical() && sideways < 0);
    _routesToParent ? TellAncestors(&IDragHandler::OnBeginDrag, event) : ScrollView::OnBeginDrag(event);
}

void NestedDragScrollRect::OnDrag(const PointerEvent& event) {
    _routesToParent ? TellAncestors(&IDragHandler::OnDrag, event) : ScrollView::OnDrag(event);
}

void NestedDragScrollRect::OnEndDrag(const PointerEvent& event) {
    std::exchange(_routesToParent, false) ? TellAncestors(&IDragHandler::OnEndDrag, event)
                                          : ScrollView::OnEndDrag(event);
}

void NestedRowView::Awake() {
    _scroller->Scrolled.Subscribe(*this, [this] {
        const float position = Clamp01(_scroller->NormalizedScrollPosition());
        if (!_row || _isReloadDue || std::abs(position - _row->Position) < samePosition) return;
        _row->Position = position;
        _scrolled(position);
    });
}

void NestedRowView::SetData(std::shared_ptr<NestedRow> row, std::function<void(float)> scrolled) {
    _row = std::move(row);
    _scrolled = std::move(scrolled);
    _isReloadDue = true;
}

void NestedRowView::Update() {
    if (!std::exchange(_isReloadDue, false)) return;
    _scroller->SetDataSource(*this);
    _scroller->Reload(_row->Position);
}

void NestedRowView::RefreshCell() {
    if (std::abs(Clamp01(_scroller->NormalizedScrollPosition()) - _row->Position) < samePosition) return;
    _scroller->SetScrollPosition(_row->Position * _scroller->ScrollSize());
}

float NestedRowView::GetItemSize(RecyclingScroller&, int32_t) { return nestedItemSize; }

RecyclingCellView& NestedRowView::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    TextCellView& cell = scroller.ObtainCellView(_cell);
    cell.SetData(_row->Items.at(static_cast<size_t>(itemIndex)));
    return cell;
}

void NestedRowsSample::BuildItems() {
    for (int32_t row = 0; row < ItemCount; ++row) {
        _rows.push_back(std::make_shared<NestedRow>());
        for (int32_t column = 0; column < itemsInRow; ++column) {
            const std::string text = std::to_string(row) + ":" + std::to_string(column);
            _rows.back()->Items.push_back(std::make_shared<SampleItem>(SampleItem{text}));
        }
    }
    if (_master) _master->Changed().Subscribe(*this, [this](float position) { MoveAllRows(position); });
}

RecyclingCellView& NestedRowsSample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    NestedRowView& row = Obtain<NestedRowView>(scroller, CellPrefab, itemIndex);
    row.SetData(_rows.at(static_cast<size_t>(itemIndex)), [this](float position) {
        if (_master) MoveAllRows(position);
    });
    return row;
}

void NestedRowsSample::MoveAllRows(float position) {
    _master->SetValueSilently(position);
    for (const std::shared_ptr<NestedRow>& row : _rows) row->Position = position;
    Scroller->RefreshVisibleCells();
}

}  // namespace vaylorn
