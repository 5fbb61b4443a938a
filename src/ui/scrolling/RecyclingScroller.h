#pragma once

#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LinearLayout.h"
#include "ui/scrolling/CompactList.h"
#include "ui/scrolling/RecyclingCellView.h"
#include "ui/scrolling/ScrollTween.h"

namespace vaylorn {

class RecyclingScroller;

enum class ScrollAxis { Vertical, Horizontal };
ENUM_NAMES(ScrollAxis, Vertical, Horizontal)

enum class ScrollbarMode { ShowWhenNeeded, AlwaysShow, NeverShow };
ENUM_NAMES(ScrollbarMode, ShowWhenNeeded, AlwaysShow, NeverShow)

/// Where a cell starts, or where it ends.
enum class CellEdge { Leading, Trailing };

/// To which copy of the item a looping list jumps.
enum class LoopJumpMode { Nearest, Backward, Forward };

/// Whoever has the items of a list.
class IRecyclingScrollerDataSource {
public:
    virtual ~IRecyclingScrollerDataSource() = default;

    virtual int32_t GetItemCount(RecyclingScroller& scroller) = 0;
    /// Along the list, without the spacing.
    virtual float GetItemSize(RecyclingScroller& scroller, int32_t itemIndex) = 0;
    /// One from `ObtainCellView`, filled with the item.
    virtual RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex,
                                           int32_t cellIndex) = 0;
};

/// Where an item is brought to, and how.
struct ScrollJump : Described {
    FIELDS(Described, TargetOffset, CellOffset, UsesSpacing, Tween, Duration)
    /// The point of the view, from 0 at its start to 1 at its end ...
    float TargetOffset = 0;
    /// ... that this point of the cell comes to lie on.
    float CellOffset = 0;
    /// The gaps around the cell count as part of it.
    bool UsesSpacing = true;
    ScrollTween Tween = ScrollTween::Immediate;
    /// In real time.
    float Duration = 0;
};

/// The cell on which a list has come to rest.
struct SnappedCell {
    int32_t CellIndex = 0;
    int32_t ItemIndex = 0;
    /// Empty when it is out of view.
    Ref<RecyclingCellView> View;
};

/// Makes the scroll view beside it a list of any length: only the cells in view exist, and one that leaves is
/// used again for another item. Two padders stand in for all the others. A looping list is several copies of
/// its items, and is moved by the length of one whenever it has left the one in the middle.
///
/// Positions count from the start of the list, which is its top or its left end.
class RecyclingScroller final : public Component, public IDragHandler {
public:
    FIELDS(Component, _axis, Spacing, _padding, _loop, LoopWhileDragging, MaxVelocity, _scrollbarMode,
           SnapEnabled, SnapVelocityThreshold, SnapWatchOffset, SnapJump, SnapWhileDragging)
    using NeededTransform = RectTransform;
    using Cell = Ref<RecyclingCellView>;

    /// Between two cells; the list follows a change in the next frame.
    float Spacing = 0;
    bool LoopWhileDragging = true;
    /// 0 for any speed.
    float MaxVelocity = 0;
    /// A list that has become as slow as the threshold comes to rest on a cell: the one at `SnapWatchOffset`
    /// of the view.
    bool SnapEnabled = false;
    float SnapVelocityThreshold = 0;
    float SnapWatchOffset = 0;
    ScrollJump SnapJump;
    bool SnapWhileDragging = false;

    // Events.

    /// A view has come into the list, or left it; see its `IsActive`.
    Subject<Cell> CellVisibilityChanged;
    /// Before it leaves, while it still knows its item.
    Subject<Cell> CellRecycling;
    Subject<Cell> CellCreated;
    Subject<Cell> CellReused;
    /// With the scroll position.
    Subject<float> Scrolled;
    Subject<SnappedCell> Snapped;
    Subject<bool> ScrollingStateChanged;
    Subject<bool> TweeningStateChanged;

    // Items and cells.

    const Ref<IRecyclingScrollerDataSource>& DataSource() const { return _source; }
    /// The list is filled in the next frame, or by `Reload`.
    void SetDataSource(Ref<IRecyclingScrollerDataSource> source);
    int32_t ItemCount() { return _source ? _source->GetItemCount(*this) : 0; }
    /// Asks for all items anew, and goes to a place from 0 to 1.
    void Reload(float normalizedPosition = 0);
    /// Reloads with all cells at once, so that the data source can measure them in `GetCellView`.
    void ReloadAllInView();
    /// Leaves `Spacing` as it is.
    void ApplySpacing(float spacing);
    /// For the data source: a view from the pool, or a new copy of the prefab.
    template <class View>
    View& ObtainCellView(const Ref<View>& prefab) {
        return dynamic_cast<View&>(Obtain(*prefab));
    }
    void RefreshVisibleCells();
    void ClearActiveCells();
    void ClearRecycledCells();
    void ClearAllCells();

    int32_t FirstVisibleCellIndex() const { return _visible.First; }
    int32_t LastVisibleCellIndex() const { return _visible.Last; }
    int32_t FirstVisibleItemIndex() { return ItemOfCell(_visible.First); }
    int32_t LastVisibleItemIndex() { return ItemOfCell(_visible.Last); }
    /// Empty when the item is out of view.
    Cell VisibleCellForItem(int32_t itemIndex) const;

    // Places.

    ScrollView& View() const { return *_view; }
    float ViewportSize() const;
    /// How far the list can move.
    float ScrollSize() const;
    float ScrollPosition() const { return _position; }
    void SetScrollPosition(float position);
    float NormalizedScrollPosition() const;
    float ScrollPositionOfCell(int32_t cellIndex, CellEdge edge) const;
    float ScrollPositionOfItem(int32_t itemIndex, CellEdge edge);
    int32_t CellIndexAtPosition(float position) const;

    bool Loops() const { return _loop; }
    void SetLoop(bool loop);
    void ToggleLoop() { SetLoop(!_loop); }
    ScrollbarMode GetScrollbarMode() const { return _scrollbarMode; }
    void SetScrollbarMode(ScrollbarMode mode);

    // Movement.

    /// Of the scroll view, along the list.
    float LinearVelocity() const { return Along(ListAxis(), _view->Velocity()); }
    void SetLinearVelocity(float velocity);
    bool IsScrolling() const { return _isScrolling; }
    bool IsTweening() const { return _isTweening; }
    /// An index that the list doesn't have means its nearer end.
    void JumpToItem(int32_t itemIndex, const ScrollJump& jump = {}, std::function<void()> completed = {},
                    LoopJumpMode mode = LoopJumpMode::Nearest);
    void Snap();

    void Awake() override { SetUp(); }
    void OnEnable() override;
    void Update() override;
    void OnDisable() override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnEndDrag(const PointerEvent&) override;

private:
    struct CellRange {
        int32_t First = 0;
        int32_t Last = 0;
        bool operator==(const CellRange&) const = default;
    };
    /// The copy in the middle of a looping list.
    struct HomeCopy {
        int32_t FirstCell = 0;
        float FirstPosition = 0;
        float LastPosition = 0;
        /// From an item to its next copy.
        float Period = 0;
    };

    Axis ListAxis() const { return _axis == ScrollAxis::Horizontal ? Axis::X : Axis::Y; }
    RectTransform& Rect() const { return static_cast<RectTransform&>(GetTransform()); }
    float LeadingPadding() const { return _axis == ScrollAxis::Horizontal ? _padding.Left : _padding.Top; }
    int32_t ItemOfCell(int32_t cellIndex) { return cellIndex % std::max(ItemCount(), 1); }

    // RecyclingScroller.cpp: sizes and cells.

    /// Once; also for a list that is filled while it sleeps.
    void SetUp();
    void Resize(bool keepsPosition);
    void MeasureItems();
    void AddLoopCopies();
    void PlaceHomeCopy();
    CellRange RangeInView() const;
    void RefreshActiveRange();
    void RebuildVisibleCells();
    void AddCell(int32_t cellIndex, bool isAtFront);
    void UpdatePadders();
    void RecycleCell(Cell view);
    RecyclingCellView& Obtain(RecyclingCellView& prefab);

    // RecyclingScrollerMovement.cpp

    float Clamped(float position) const;
    /// Moved by a copy when it is more than a view away from the home copy.
    float Wrapped(float position) const;
    void MoveViewTo(float normalizedPosition);
    void OnViewMoved(Vec2F normalized);
    bool IsReadyToSnap() const;
    void EndSnap();
    float LoopTarget(int32_t itemIndex, float offset, float targetOffset, LoopJumpMode mode);
    Routine TweenPosition(ScrollJump jump, float target, std::function<void()> completed);
    void Arrive(float target, const std::function<void()>& completed);
    void FollowVelocity();

    ScrollAxis _axis = ScrollAxis::Vertical;
    Padding _padding;
    bool _loop = false;
    ScrollbarMode _scrollbarMode = ScrollbarMode::ShowWhenNeeded;

    Ref<ScrollView> _view;
    Ref<RectTransform> _container;
    Ref<LinearLayout> _layout;
    Ref<LayoutElement> _leadingPadder;
    Ref<LayoutElement> _trailingPadder;
    /// Inactive, with the recycled views below it.
    Ref<RectTransform> _pool;
    Subscription _moves;

    Ref<IRecyclingScrollerDataSource> _source;
    bool _isReloadPending = false;
    /// By cell; each but the first with the spacing before it.
    CompactList<float> _sizes;
    /// By cell: where it ends, seen from the padding.
    CompactList<float> _offsets;
    /// The views of `_visible`, in their order.
    CompactList<Cell> _active;
    CompactList<Cell> _recycled;
    CellRange _visible;
    HomeCopy _home;
    float _position = 0;

    // What the sizes were made for.
    float _lastSpacing = 0;
    float _lastViewportSize = 0;
    bool _lastLoop = false;

    bool _isScrolling = false;
    bool _isTweening = false;
    /// Absent while the list isn't snapping.
    std::optional<bool> _inertiaBeforeSnap;
    bool _snapBeforeDrag = false;
    bool _loopBeforeDrag = false;
    bool _isDragged = false;
};

}  // namespace vaylorn
