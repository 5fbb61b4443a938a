#include "demos/scroller/CellSamples.h"

#include "engine/base/Text.h"
#include "engine/ui/graphics/Mask.h"

namespace vaylorn {

namespace {

constexpr float tallInventoryCell = 320;
constexpr float narrowInventoryCell = 150;
/// By `MixedItemKind`.
constexpr float mixedCellSizes[] = {70, 100, 90};
constexpr WebLimits remotePictureLimits = {.Seconds = 10, .Bytes = 4 << 20};

std::shared_ptr<SelectableItem> MakeSelectable(std::string text) {
    auto item = std::make_shared<SelectableItem>();
    item->Text = std::move(text);
    return item;
}

void SelectOnly(const SelectableItems& items, size_t index) {
    for (size_t i = 0; i < items.size(); ++i) items[i]->IsSelected.Set(i == index);
}

std::string FigureOf(int32_t number) { return number < 1 ? "–" : std::to_string(number); }

}  // namespace

// Grids.

void SelectableItemView::SetData(const std::shared_ptr<SelectableItem>& item, std::function<void()> clicked) {
    _selection.Dispose();
    _clicked = std::move(clicked);
    _plate->SetEnabled(item != nullptr);
    _text->SetText(item ? item->Text : "");
    if (!item) return;
    _selection = item->IsSelected.Subscribe(
        [this](bool isSelected) { _plate->SetColour(isSelected ? SelectedColour : NormalColour); });
}

void GridSample::BuildItems() {
    for (int32_t i = 0; i < ItemCount; ++i) GridItems.push_back(MakeSelectable("Item " + std::to_string(i)));
}

int32_t GridSample::GetItemCount(RecyclingScroller&) {
    return static_cast<int32_t>((GridItems.size() + PerRow() - 1) / PerRow());
}

RecyclingCellView& GridSample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    GridRowView& row = Obtain<GridRowView>(scroller, CellPrefab, itemIndex);
    size_t index = static_cast<size_t>(itemIndex) * PerRow();
    row.Object().Name = "Cells " + std::to_string(index) + " to " + std::to_string(index + PerRow() - 1);
    for (const Ref<SelectableItemView>& cell : row.Cells) {
        cell->SetData(index < GridItems.size() ? GridItems[index] : nullptr,
                      [this, index] { OnItemClicked(index); });
        ++index;
    }
    return row;
}

void SelectableGridSample::OnItemClicked(size_t index) { SelectOnly(GridItems, index); }

// Buttons.

void ButtonsCellView::SetData(int32_t value) {
    _value = value;
    _text->SetText(value == 0 ? "Midnight" : std::to_string(value) + " o'clock");
}

RecyclingCellView& CellButtonsSample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    ButtonsCellView& cell = Obtain<ButtonsCellView>(scroller, CellPrefab, itemIndex);
    cell.TextTold = [this](const std::string& text) { Tell("The button's text: " + text); };
    cell.NumberTold = [this](int32_t number) { Tell("The button's number: " + std::to_string(number)); };
    cell.ValueTold = [this](int32_t value) { Tell("The item's value: " + std::to_string(value)); };
    cell.SetData(itemIndex);
    return cell;
}

void CellButtonsSample::Tell(const std::string& text) const {
    Log::Info(text);
    _answer->SetText(text);
}

// The inventory.

void InventorySample::BuildItems() {
    for (const InventoryItem& item : Goods) _shown.push_back(MakeSelectable(item.Name));
    _details->SetText("Nothing is selected");
    _second->SetDataSource(*this);
    for (const Ref<RecyclingScroller>& list : {Scroller, _second}) {
        _masks->Changed().Subscribe(*list, [list](bool isOn) { list->Get<Mask>()->SetEnabled(isOn); });
        _loops->Changed().Subscribe(*list, [list](bool isOn) { list->SetLoop(isOn); });
    }
}

float InventorySample::GetItemSize(RecyclingScroller& scroller, int32_t) {
    return Scroller == &scroller ? tallInventoryCell : narrowInventoryCell;
}

RecyclingCellView& InventorySample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    SelectableItemView& cell = Obtain<SelectableItemView>(scroller, CellPrefab, itemIndex);
    const auto index = static_cast<size_t>(itemIndex);
    cell.SetData(_shown[index], [this, index] { Select(index); });
    return cell;
}

void InventorySample::Select(size_t index) {
    SelectOnly(_shown, index);
    const InventoryItem& item = Goods[index];
    _details->SetText(item.Name + "\nPrice: " + FigureOf(item.Price) + "\nDamage: " + FigureOf(item.Damage) +
                      "\nArmour: " + FigureOf(item.Armour) + "\nWeight: " + FigureOf(item.Weight));
}

// Pictures.

void PictureCellView::SetData(const Ref<Sprite>& sprite, std::string_view text) {
    _picture->SetSprite(sprite);
    _picture->SetColour({1, 1, 1, sprite ? 1.0f : 0.0f});
    if (_text) _text->SetText(text);
}

void MixedCellsSample::BuildItems() {
    for (const MixedItem& entry : Entries) AddText(entry.Text);
}

float MixedCellsSample::GetItemSize(RecyclingScroller&, int32_t itemIndex) {
    return mixedCellSizes[static_cast<size_t>(Entries.at(static_cast<size_t>(itemIndex)).Kind)];
}

RecyclingCellView& MixedCellsSample::GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) {
    const MixedItem& entry = Entries.at(static_cast<size_t>(itemIndex));
    if (entry.Kind == MixedItemKind::Row) {
        PictureCellView& row = Obtain<PictureCellView>(scroller, CellPrefab, itemIndex);
        row.SetData(Assets::Load<Sprite>(entry.Picture), entry.Text + ": " + ToGroupedText(entry.Score));
        return row;
    }
    const bool isHeader = entry.Kind == MixedItemKind::Header;
    TextCellView& cell = Obtain<TextCellView>(scroller, isHeader ? _header : _footer, itemIndex);
    cell.SetData(Items[itemIndex]);
    return cell;
}

void RemoteImageCellView::Load(std::string address) {
    ShowDefault();
    if (!address.empty()) _download = StartRoutine(Download(std::move(address)));
}

Routine RemoteImageCellView::Download(std::string address) {
    const std::unique_ptr<WebRequest> request = _web->Get(address, remotePictureLimits);
    while (!request->IsDone()) co_yield NextFrame();
    const WebAnswer& answer = request->Answer();
    if (answer.HasFailed() || !_texture.DecodePng(answer.Body)) {
        Log::Error(address +
                   " could not be fetched: " + (answer.HasFailed() ? answer.Error : "it is no picture"));
    } else {
        SetData(_sprite);
    }
}

void RemoteImageSample::BuildItems() {
    for (const std::string& address : Addresses) AddText(address);
    using Cell = const RecyclingScroller::Cell&;
    Scroller->CellVisibilityChanged.Subscribe(*this, [this](Cell cell) {
        RemoteImageCellView& view = *cell->Get<RemoteImageCellView>();
        view.IsActive() ? view.Load(Items[view.ItemIndex()]->Text) : view.ShowDefault();
    });
    Scroller->CellRecycling.Subscribe(*this,
                                      [](Cell cell) { cell->Get<RemoteImageCellView>()->StopLoading(); });
}

}  // namespace vaylorn
