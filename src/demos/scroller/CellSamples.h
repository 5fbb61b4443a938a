#pragma once

#include "demos/scroller/ScrollerSample.h"
#include "engine/platform/WebClient.h"
#include "engine/reactive/ReactiveProperty.h"
#include "engine/ui/controls/Toggle.h"

namespace vaylorn {

struct SelectableItem {
    std::string Text;
    /// Tells only when it really changes.
    ReactiveProperty<bool> IsSelected;
};
using SelectableItems = std::vector<std::shared_ptr<SelectableItem>>;

/// Shows an item in the colour that says whether it is selected.
class SelectableItemView final : public RecyclingCellView, public IClickHandler {
public:
    FIELDS(RecyclingCellView, NormalColour, SelectedColour, _plate, _text)

    Colour NormalColour;
    Colour SelectedColour;

    /// Without an item it is not seen, but keeps its room.
    void SetData(const std::shared_ptr<SelectableItem>& item, std::function<void()> clicked);
    void OnPointerClick(const PointerEvent&) override {
        if (_clicked) _clicked();
    }

private:
    Ref<Image> _plate;
    Ref<Label> _text;
    Subscription _selection;
    std::function<void()> _clicked;
};

class GridRowView final : public RecyclingCellView {
public:
    FIELDS(RecyclingCellView, Cells)
    std::vector<Ref<SelectableItemView>> Cells;
};

/// A list whose cells are rows of items, as many as the row's prefab has places.
class GridSample : public ScrollerSample {
public:
    FIELDS(ScrollerSample)

    int32_t GetItemCount(RecyclingScroller&) override;
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;

protected:
    virtual void OnItemClicked(size_t) {}

    SelectableItems GridItems;

private:
    void BuildItems() override;
    size_t PerRow() const { return CellPrefab->Get<GridRowView>()->Cells.size(); }
};

class SelectableGridSample final : public GridSample {
public:
    FIELDS(GridSample)

private:
    void OnItemClicked(size_t index) override;
};

/// Three buttons that tell their owner something: two what the prefab says, the third the item's value.
class ButtonsCellView final : public RecyclingCellView {
public:
    FIELDS(RecyclingCellView, _text)
    CALLS(RecyclingCellView, TellText, TellNumber, TellValue)

    std::function<void(const std::string&)> TextTold;
    std::function<void(int32_t)> NumberTold;
    std::function<void(int32_t)> ValueTold;

    void SetData(int32_t value);
    void TellText(const std::string& text) { TextTold(text); }
    void TellNumber(int32_t number) { NumberTold(number); }
    void TellValue() { ValueTold(_value); }

private:
    Ref<Label> _text;
    int32_t _value = 0;
};

class CellButtonsSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample, _answer)

    int32_t GetItemCount(RecyclingScroller&) override { return ItemCount; }
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;
    /// Having a data source is enough for the list to fill itself.
    void Start() override { Scroller->SetDataSource(*this); }

private:
    void Tell(const std::string& text) const;

    Ref<Label> _answer;
};

struct InventoryItem : Described {
    FIELDS(Described, Name, Price, Damage, Armour, Weight)
    std::string Name;
    int32_t Price = 0;
    int32_t Damage = 0;
    int32_t Armour = 0;
    int32_t Weight = 0;
};

/// Two lists with one selection.
class InventorySample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample, Goods, _second, _details, _masks, _loops)

    std::vector<InventoryItem> Goods;

    int32_t GetItemCount(RecyclingScroller&) override { return static_cast<int32_t>(_shown.size()); }
    float GetItemSize(RecyclingScroller& scroller, int32_t) override;
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;

private:
    void BuildItems() override;
    void Select(size_t index);

    Ref<RecyclingScroller> _second;
    Ref<Label> _details;
    /// Without their masks, the lists show how few cells they have.
    Ref<Toggle> _masks;
    Ref<Toggle> _loops;
    SelectableItems _shown;
};

class PictureCellView : public RecyclingCellView {
public:
    FIELDS(RecyclingCellView, _picture, _text)

    /// Without a sprite nothing is seen of the picture.
    void SetData(const Ref<Sprite>& sprite, std::string_view text = "");

private:
    Ref<Image> _picture;
    Ref<Label> _text;
};

enum class MixedItemKind { Header, Row, Footer };
ENUM_NAMES(MixedItemKind, Header, Row, Footer)

struct MixedItem : Described {
    FIELDS(Described, Kind, Text, Picture, Score)
    MixedItemKind Kind = MixedItemKind::Row;
    std::string Text;
    /// The path of a row's picture.
    std::string Picture;
    int32_t Score = 0;
};

/// Each kind of item has a prefab of its own.
class MixedCellsSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample, Entries, _header, _footer)

    std::vector<MixedItem> Entries;

    float GetItemSize(RecyclingScroller&, int32_t itemIndex) override;
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;

private:
    void BuildItems() override;

    Ref<RecyclingCellView> _header;
    Ref<RecyclingCellView> _footer;
};

/// Shows a picture from the web, and its default one until that has come.
class RemoteImageCellView final : public PictureCellView {
public:
    FIELDS(PictureCellView, _defaultPicture)

    /// An empty address asks nobody.
    void Load(std::string address);
    void StopLoading() { _download.Stop(); }
    void ShowDefault() { SetData(_defaultPicture); }

private:
    Routine Download(std::string address);

    Ref<Sprite> _defaultPicture;
    Service<IWebClient> _web{this};
    RoutineHandle _download;
    Texture _texture;
    Sprite _sprite{_texture};
};

/// Only the pictures in view are fetched.
class RemoteImageSample final : public ScrollerSample {
public:
    FIELDS(ScrollerSample, Addresses)

    std::vector<std::string> Addresses;

    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override {
        return Obtain<RemoteImageCellView>(scroller, CellPrefab, itemIndex);
    }

private:
    void BuildItems() override;
};

}  // namespace vaylorn
