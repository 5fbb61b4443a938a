#pragma once

#include "demos/scroller/ScrollerSample.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"

namespace vaylorn {

/// Cells of two sizes, and another set of items in the same list.
class SimpleSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample)
    CALLS(ScrollerSample, LoadMany, LoadFew)
    void LoadMany();
    void LoadFew();
};

/// R changes the first items where they stand.
class RefreshSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample)
    void Update() override;
};

/// At its end the list fetches another page of `ItemCount` items.
class LoadMoreSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample, _loadingCell)

    int32_t GetItemCount(RecyclingScroller&) override { return Items.Count() + 1; }
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex,
                                   int32_t cellIndex) override;
    void Awake() override;

private:
    Routine LoadPage();

    Ref<RecyclingCellView> _loadingCell;
    RoutineHandle _loading;
};

/// Dragged to its start and let go, the list gets new items. It lies on the list's own object.
class PullToRefreshSample final : public ScrollerSample, public IDragHandler {
public:
    FIELDS(ScrollerSample, PullThreshold, _pullHint, _releaseHint)

    float PullThreshold = 100;

    void Awake() override;
    void OnBeginDrag(const PointerEvent&) override { _isDragged = true; }
    void OnEndDrag(const PointerEvent&) override;

private:
    void OnScrolled(float position);

    Ref<GameObject> _pullHint;
    Ref<GameObject> _releaseHint;
    bool _isDragged = false;
    bool _isArmed = false;
};

/// Each cell is as high as its text.
class MeasuredTextSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample, Texts)
    CALLS(ScrollerSample, AddItem)

    /// They take turns.
    std::vector<std::string> Texts;

    void AddItem();
    float GetItemSize(RecyclingScroller&, int32_t itemIndex) override { return Items[itemIndex]->Size; }
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex,
                                   int32_t cellIndex) override;

private:
    void BuildItems() override;
    void Measure();

    bool _isMeasuring = false;
};

/// Two lists of the same items jump to the one that is asked for.
class JumpSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample, Tween, Duration, _second, _index, _targetOffset, _cellOffset, _usesSpacing)
    CALLS(ScrollerSample, Jump)

    ScrollTween Tween = ScrollTween::Immediate;
    float Duration = 0;

    void Jump();
    float GetItemSize(RecyclingScroller& scroller, int32_t itemIndex) override;
    void Awake() override { _second->SetDataSource(*this); }

private:
    Ref<RecyclingScroller> _second;
    Ref<InputField> _index;
    Ref<Slider> _targetOffset;
    Ref<Slider> _cellOffset;
    Ref<Toggle> _usesSpacing;
};

}  // namespace vaylorn
