#include "ui/scrolling/RecyclingScroller.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

/// With padding, a cell that shows no more than its last unit counts as gone.
constexpr float paddedCellSliver = 1.00001f;
/// Items that have next to no length would need copies without end to fill the view.
constexpr float mostLoopCopies = 1000;

RectTransform& CreateRect(const std::string& name, Transform& parent) {
    return World::Get().Create(name, parent).Add<RectTransform>();
}

void GiveLength(LayoutElement& element, Axis axis, float length) {
    element.SetMinimum(axis, length);
    element.SetPreferred(axis, length);
}

void DestroyCells(CompactList<RecyclingScroller::Cell>& views) {
    for (const RecyclingScroller::Cell& view : views) {
        if (view) World::Get().Destroy(view->Object());
    }
    views.Clear();
}

}  // namespace

void RecyclingScroller::SetUp() {
    if (_container) return;
    _view = Get<ScrollView>();
    if (!_view) throw DataError("a recycling scroller needs a scroll view beside it");
    if (_view->Content()) World::Get().Destroy(_view->Content()->Object());

    const bool isHorizontal = _axis == ScrollAxis::Horizontal;
    _container = CreateRect("Cells", Rect());
    // Behind a scroll bar.
    _container->MoveToFront();
    _container->SetAnchors(isHorizontal ? Anchor::FillLeft : Anchor::FillTop);
    _container->SetOffsetMin({});
    _container->SetOffsetMax({});
    _view->SetContent(_container);
    _view->SetDirections(isHorizontal, !isHorizontal);

    GameObject& cells = _container->Object();
    _layout = isHorizontal ? Ref<LinearLayout>(cells.Add<HorizontalLayout>()) : cells.Add<VerticalLayout>();
    _layout->SetSpacing(Spacing);
    _layout->SetPadding(_padding);
    _layout->SetExpands(true, true);
    _leadingPadder = CreateRect("Before", *_container).Object().Add<LayoutElement>();
    _trailingPadder = CreateRect("After", *_container).Object().Add<LayoutElement>();
    _pool = CreateRect("Recycled", Rect());
    _pool->Object().SetActive(false);

    _lastSpacing = Spacing;
    _lastViewportSize = ViewportSize();
    _lastLoop = _loop;
}

void RecyclingScroller::Update() {
    if (std::exchange(_lastSpacing, Spacing) != Spacing) ApplySpacing(Spacing);
    if (_isReloadPending) Reload();
    if ((_loop && _lastViewportSize != ViewportSize()) || _loop != _lastLoop) Resize(true);
    SetScrollbarMode(_scrollbarMode);
    FollowVelocity();
}

// Items.

void RecyclingScroller::SetDataSource(Ref<IRecyclingScrollerDataSource> source) {
    _source = std::move(source);
    _isReloadPending = true;
}

void RecyclingScroller::Reload(float normalizedPosition) {
    SetUp();
    _isReloadPending = false;
    while (_active.Count() > 0) RecycleCell(_active.First());
    _visible = {};
    _position = 0;
    if (!_view) return;
    Resize(false);
    _position = Clamped(ScrollSize() * normalizedPosition);
    MoveViewTo(normalizedPosition);
    RefreshActiveRange();
}

void RecyclingScroller::ReloadAllInView() {
    SetUp();
    ClearAllCells();
    const Vec2F size = Rect().Size();
    Vec2F endless = size;
    Along(ListAxis(), endless) = std::numeric_limits<float>::max();
    Rect().SetSize(endless);
    Guarded([this] { return Describe(); }, [this] { Reload(); });
    Rect().SetSize(size);
}

void RecyclingScroller::ApplySpacing(float spacing) {
    _layout->SetSpacing(spacing);
    Reload(NormalizedScrollPosition());
}

void RecyclingScroller::SetLoop(bool loop) {
    if (std::exchange(_loop, loop) == loop) return;
    SetUp();
    const float position = _position;
    const float lastHome = _home.FirstPosition;
    Resize(false);
    SetScrollPosition(loop ? position + _home.FirstPosition : position - lastHome);
}

void RecyclingScroller::SetScrollbarMode(ScrollbarMode mode) {
    _scrollbarMode = mode;
    if (!_view || _offsets.Count() == 0) return;
    const Ref<Scrollbar> bar = ListAxis() == Axis::X ? _view->HorizontalBar() : _view->VerticalBar();
    if (!bar) return;
    const bool isNeeded = !_loop && _offsets.Last() >= ViewportSize();
    bar->Object().SetActive(isNeeded ? mode != ScrollbarMode::NeverShow : mode == ScrollbarMode::AlwaysShow);
}

// Sizes.

void RecyclingScroller::Resize(bool keepsPosition) {
    const float position = _position;
    _lastViewportSize = ViewportSize();
    _lastLoop = _loop;
    MeasureItems();
    if (_loop) AddLoopCopies();

    _offsets.Clear();
    // A long list would lose its small cells in a sum of single precision.
    double end = 0;
    for (const float size : _sizes) _offsets.Add(static_cast<float>(end += size));
    const float padding =
        ListAxis() == Axis::X ? _padding.Left + _padding.Right : _padding.Top + _padding.Bottom;
    _container->SetLength(ListAxis(), _offsets.Last() + padding);
    if (_loop) PlaceHomeCopy();

    RebuildVisibleCells();
    SetScrollPosition(keepsPosition ? position : _loop ? _home.FirstPosition : 0);
    SetScrollbarMode(_scrollbarMode);
}

void RecyclingScroller::MeasureItems() {
    _sizes.Clear();
    for (int32_t i = 0; i < ItemCount(); ++i) {
        _sizes.Add(_source->GetItemSize(*this, i) + (i > 0 ? _layout->Spacing() : 0));
    }
}

void RecyclingScroller::AddLoopCopies() {
    const int32_t count = _sizes.Count();
    const auto length = static_cast<float>(std::accumulate(_sizes.begin(), _sizes.end(), 0.0));
    // A copy on either side, and more pairs where one doesn't fill the view.
    int32_t pairs = 1;
    if (length > 0 && ViewportSize() > length) {
        const float copies = std::min(std::ceil(ViewportSize() / length), mostLoopCopies);
        pairs += static_cast<int32_t>(std::ceil(copies / 2));
    }
    for (int32_t i = 0; i < 2 * pairs * count; ++i) {
        _sizes.Add(_sizes[i % count] + (i % count == 0 ? _layout->Spacing() : 0));
    }
    _home.FirstCell = pairs * count;
    _home.Period = length + _layout->Spacing();
}

void RecyclingScroller::PlaceHomeCopy() {
    const int32_t lastCell = _home.FirstCell + ItemCount() - 1;
    _home.FirstPosition = ScrollPositionOfCell(_home.FirstCell, CellEdge::Leading) + Spacing / 2;
    _home.LastPosition = ScrollPositionOfCell(lastCell, CellEdge::Trailing) + Spacing / 2 - ViewportSize();
}

float RecyclingScroller::ViewportSize() const { return Along(ListAxis(), Rect().Rect().Size()); }

float RecyclingScroller::ScrollSize() const {
    return std::max(0.0f, Along(ListAxis(), _container->Rect().Size()) - ViewportSize());
}

float RecyclingScroller::ScrollPositionOfCell(int32_t cellIndex, CellEdge edge) const {
    const int32_t count = _offsets.Count();
    if (count == 0 || (cellIndex <= 0 && edge == CellEdge::Leading)) return 0;
    if (cellIndex >= count) return count > 1 ? _offsets[count - 2] : 0;
    if (edge == CellEdge::Trailing) return _offsets[std::max(cellIndex, 0)] + LeadingPadding();
    return _offsets[cellIndex - 1] + Spacing + LeadingPadding();
}

float RecyclingScroller::ScrollPositionOfItem(int32_t itemIndex, CellEdge edge) {
    return ScrollPositionOfCell(_loop ? itemIndex + ItemCount() : itemIndex, edge);
}

int32_t RecyclingScroller::CellIndexAtPosition(float position) const {
    if (_offsets.Count() == 0) return 0;
    const float padding = LeadingPadding();
    const float wanted = position + (padding != 0 ? paddedCellSliver : 0);
    const float* const found = std::partition_point(_offsets.begin(), _offsets.end() - 1,
                                                    [&](float end) { return end + padding < wanted; });
    return static_cast<int32_t>(found - _offsets.begin());
}

// Cells.

RecyclingScroller::CellRange RecyclingScroller::RangeInView() const {
    return {CellIndexAtPosition(_position), CellIndexAtPosition(_position + ViewportSize())};
}

void RecyclingScroller::RefreshActiveRange() {
    if (_loop && Wrapped(_position) != _position) {
        const Vec2F velocity = _view->Velocity();
        SetScrollPosition(Wrapped(_position));
        _view->SetVelocity(velocity);
    }
    if (RangeInView() != _visible) RebuildVisibleCells();
}

void RecyclingScroller::RebuildVisibleCells() {
    const CellRange range = RangeInView();
    for (int32_t i = 0; i < _active.Count();) {
        const Cell view = _active[i];
        const bool stays = view && view->_cellIndex >= range.First && view->_cellIndex <= range.Last;
        if (stays) {
            ++i;
        } else {
            RecycleCell(view);
        }
    }
    const bool keepsAny = _active.Count() > 0;
    const int32_t before = keepsAny ? _active.First()->_cellIndex - 1 : range.First - 1;
    const int32_t after = keepsAny ? _active.Last()->_cellIndex + 1 : range.First;
    if (_sizes.Count() > 0 && ItemCount() > 0) {
        for (int32_t cell = before; cell >= range.First; --cell) AddCell(cell, true);
        for (int32_t cell = after; cell <= range.Last; ++cell) AddCell(cell, false);
    }
    _visible = range;
    UpdatePadders();
}

void RecyclingScroller::AddCell(int32_t cellIndex, bool isAtFront) {
    const int32_t itemIndex = ItemOfCell(cellIndex);
    RecyclingCellView& view = _source->GetCellView(*this, itemIndex, cellIndex);
    view._cellIndex = cellIndex;
    view._itemIndex = itemIndex;
    view._isActive = true;
    Transform& place = view.GetTransform();
    place.SetParent(_container, false);
    place.Scale = {1, 1, 1};
    GiveLength(view.Object().GetOrAdd<LayoutElement>(), ListAxis(),
               _sizes[cellIndex] - (cellIndex > 0 ? _layout->Spacing() : 0));
    // Between the padders.
    place.SetSiblingIndex(isAtFront ? 1 : _container->ChildCount() - 2);
    if (isAtFront) {
        _active.AddFront(view);
    } else {
        _active.Add(view);
    }
    CellVisibilityChanged.Send(view);
}

void RecyclingScroller::UpdatePadders() {
    const auto pad = [this](LayoutElement& padder, float length) {
        GiveLength(padder, ListAxis(), length);
        padder.Object().SetActive(length > 0);
    };
    const bool hasCells = _offsets.Count() > 0;
    pad(*_leadingPadder, hasCells ? _offsets[_visible.First] - _sizes[_visible.First] : 0);
    pad(*_trailingPadder, hasCells ? _offsets.Last() - _offsets[_visible.Last] : 0);
}

void RecyclingScroller::RecycleCell(Cell view) {
    if (view) CellRecycling.Send(view);
    _active.Remove(view);
    if (!view) return;
    _recycled.Add(view);
    view->GetTransform().SetParent(_pool, false);
    view->_cellIndex = view->_itemIndex = 0;
    view->_isActive = false;
    CellVisibilityChanged.Send(view);
}

RecyclingCellView& RecyclingScroller::Obtain(RecyclingCellView& prefab) {
    for (int32_t i = 0; i < _recycled.Count();) {
        if (_recycled[i] && _recycled[i]->ReuseKey != prefab.ReuseKey) {
            ++i;
        } else if (const Cell view = _recycled.RemoveAt(i)) {
            CellReused.Send(view);
            return *view;
        }
    }
    RecyclingCellView& view = World::Get().Instantiate(Cell(prefab), _container);
    CellCreated.Send(view);
    return view;
}

RecyclingScroller::Cell RecyclingScroller::VisibleCellForItem(int32_t itemIndex) const {
    const Cell* const found = std::ranges::find_if(
        _active, [&](const Cell& view) { return view && view->_itemIndex == itemIndex; });
    return found == _active.end() ? nullptr : *found;
}

void RecyclingScroller::RefreshVisibleCells() {
    for (int32_t i = 0; i < _active.Count(); ++i) {
        if (_active[i]) _active[i]->RefreshCell();
    }
}

void RecyclingScroller::ClearActiveCells() { DestroyCells(_active); }
void RecyclingScroller::ClearRecycledCells() { DestroyCells(_recycled); }

void RecyclingScroller::ClearAllCells() {
    ClearActiveCells();
    ClearRecycledCells();
}

}  // namespace vaylorn
