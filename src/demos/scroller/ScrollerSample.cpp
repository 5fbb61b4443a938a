#include "demos/scroller/ScrollerSample.h"

#include "demos/scroller/CellSamples.h"
#include "demos/scroller/NestedRowsSample.h"
#include "demos/scroller/SlotMachineSample.h"
#include "demos/scroller/TextSamples.h"
#include "engine/objects/RegisterComponents.h"
#include "engine/ui/layout/Layout.h"
#include "game/SceneFlow.h"

namespace vaylorn {

namespace {

constexpr float shortCell = 30;
constexpr float longCell = 100;

}  // namespace

void RegisterScrollerSampleTypes() {
    RegisterComponents<MenuButton, SceneButton, TextCellView>();
    RegisterComponents<JumpSample, LoadMoreSample, MeasuredTextSample, PullToRefreshSample, RefreshSample,
                       SimpleSample>();
    RegisterComponents<ButtonsCellView, CellButtonsSample, GridRowView, GridSample, InventorySample,
                       MixedCellsSample, PictureCellView, RemoteImageCellView, RemoteImageSample,
                       SelectableGridSample, SelectableItemView>();
    RegisterComponents<NestedDragScrollRect, NestedRowView, NestedRowsSample, SlotMachineSample, WinPopup>();
}

float TextCellView::MeasureHeight() const {
    Layout::Update();
    // The label has its margins, and fits its height to its text.
    return _text->Rect().Height();
}

void ScrollerSample::Start() {
    Scroller->SetDataSource(*this);
    BuildItems();
    Scroller->Reload();
}

void ScrollerSample::AddNumbered(int32_t count) {
    for (int32_t i = 0; i < count; ++i) AddText("Item " + std::to_string(Items.Count()));
}

float ScrollerSample::GetItemSize(RecyclingScroller&, int32_t itemIndex) {
    if (CellSize > 0) return CellSize;
    return itemIndex % 2 == 0 ? shortCell : longCell;
}

RecyclingCellView& ScrollerSample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    TextCellView& cell = Obtain<TextCellView>(scroller, CellPrefab, itemIndex);
    cell.SetData(Items[itemIndex]);
    return cell;
}

void SceneButton::LoadScene(const std::string& name) { EnterScene(name); }
void MenuButton::ReturnToMenu() { EnterScene("Lists"); }

}  // namespace vaylorn
