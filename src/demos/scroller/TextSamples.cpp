#include "demos/scroller/TextSamples.h"

#include "engine/base/Text.h"
#include "engine/input/Keyboard.h"

namespace vaylorn {

namespace {

constexpr int32_t refreshedItems = 6;
constexpr int32_t pulledItems = 3;
constexpr double pageSeconds = 1;
/// What a normalized position of 1 is off by.
constexpr float endTolerance = 1e-4f;
constexpr float wideCell = 200;

/// Brings the end of an item to the end of the view.
void JumpToEndOf(RecyclingScroller& scroller, int32_t itemIndex) {
    ScrollJump jump;
    jump.TargetOffset = jump.CellOffset = 1;
    scroller.JumpToItem(itemIndex, jump);
}

}  // namespace

void SimpleSample::LoadMany() {
    Items.Clear();
    BuildItems();
    Scroller->Reload();
}

void SimpleSample::LoadFew() {
    Items.Clear();
    for (const char* const text : {"Tar", "Onions", "Lamp oil"}) AddText(text);
    Scroller->Reload();
}

void RefreshSample::Update() {
    if (!Keyboard::WentDown(Key::R)) return;
    for (int32_t i = 0; i < std::min(refreshedItems, Items.Count()); ++i) {
        Items[i]->Text = "Item " + std::to_string(i) + " has changed";
    }
    Scroller->RefreshVisibleCells();
}

void LoadMoreSample::Awake() {
    Scroller->Scrolled.Subscribe(*this, [this] {
        if (Scroller->NormalizedScrollPosition() < 1 - endTolerance || _loading.IsRunning()) return;
        _loading = StartRoutine(LoadPage());
    });
}

Routine LoadMoreSample::LoadPage() {
    co_yield Seconds{pageSeconds};
    const int32_t firstNew = Items.Count();
    AddNumbered(ItemCount);
    Scroller->Reload();
    JumpToEndOf(*Scroller, firstNew);
}

RecyclingCellView& LoadMoreSample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex,
                                               int32_t cellIndex) {
    if (itemIndex == Items.Count()) return Obtain<RecyclingCellView>(scroller, _loadingCell, itemIndex);
    return ScrollerSample::GetCellView(scroller, itemIndex, cellIndex);
}

void PullToRefreshSample::Awake() {
    Scroller->Scrolled.Subscribe(*this, [this](float position) { OnScrolled(position); });
}

void PullToRefreshSample::OnScrolled(float position) {
    if (_isDragged && (position == 0 || position <= -PullThreshold)) _isArmed = true;
    _releaseHint->SetActive(_isArmed);
    _pullHint->SetActive(position <= 0);
}

void PullToRefreshSample::OnEndDrag(const PointerEvent&) {
    _isDragged = false;
    if (!std::exchange(_isArmed, false)) return;
    for (int32_t i = 0; i < pulledItems; ++i) {
        Items.AddFront(std::make_shared<SampleItem>(SampleItem{"New item " + std::to_string(Items.Count())}));
    }
    Scroller->Reload();
    _releaseHint->SetActive(false);
}

void MeasuredTextSample::BuildItems() {
    for (int32_t i = 0; i < ItemCount; ++i) AddText(Texts.at(static_cast<size_t>(i) % Texts.size()));
    Measure();
}

void MeasuredTextSample::Measure() {
    for (const auto& item : Items) item->Size = 0;
    _isMeasuring = true;
    Scroller->ReloadAllInView();
    _isMeasuring = false;
}

void MeasuredTextSample::AddItem() {
    AddText(std::to_string(Items.Count() + 1) + " entries, and this is the latest.");
    Measure();
    Scroller->Reload();
    JumpToEndOf(*Scroller, Items.Count() - 1);
}

RecyclingCellView& MeasuredTextSample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex,
                                                   int32_t cellIndex) {
    auto& cell = static_cast<TextCellView&>(ScrollerSample::GetCellView(scroller, itemIndex, cellIndex));
    if (_isMeasuring) Items[itemIndex]->Size = cell.MeasureHeight();
    return cell;
}

float JumpSample::GetItemSize(RecyclingScroller& scroller, int32_t itemIndex) {
    return _second == &scroller ? wideCell : ScrollerSample::GetItemSize(scroller, itemIndex);
}

void JumpSample::Jump() {
    const std::optional<int32_t> index = ParseInt(_index->Text());
    if (!index) return Log::Warning("\"" + _index->Text() + "\" is not the number of an item");
    ScrollJump jump;
    jump.TargetOffset = _targetOffset->Value();
    jump.CellOffset = _cellOffset->Value();
    jump.UsesSpacing = _usesSpacing->IsOn();
    jump.Tween = Tween;
    jump.Duration = Duration;
    Scroller->JumpToItem(*index, jump);
    _second->JumpToItem(*index, jump);
}

}  // namespace vaylorn
