#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/scrolling/RecyclingScroller.h"

// Small screens that each show one thing that a `RecyclingScroller` can do; `--scene Lists` leads to them
// all.

namespace vaylorn {

void RegisterScrollerSampleTypes();

struct SampleItem {
    std::string Text;
    /// Where the sample measures its cells.
    float Size = 0;
};

class TextCellView : public RecyclingCellView {
public:
    FIELDS(RecyclingCellView, _text)

    void SetData(std::shared_ptr<SampleItem> item) {
        _item = std::move(item);
        TextCellView::RefreshCell();
    }
    void RefreshCell() override { _text->SetText(_item->Text); }
    /// Of its text at the list's width, with the room around it.
    float MeasureHeight() const;

private:
    Ref<Label> _text;
    std::shared_ptr<SampleItem> _item;
};

/// What all samples have: a list, its items and the prefab of its cells. It is filled at the start.
class ScrollerSample : public Component, public IRecyclingScrollerDataSource {
public:
    FIELDS(Component, Scroller, CellPrefab, ItemCount, CellSize)

    Ref<RecyclingScroller> Scroller;
    Ref<RecyclingCellView> CellPrefab;
    int32_t ItemCount = 1000;
    /// With 0, short and long cells take turns.
    float CellSize = 0;

    int32_t GetItemCount(RecyclingScroller&) override { return Items.Count(); }
    float GetItemSize(RecyclingScroller&, int32_t itemIndex) override;
    RecyclingCellView& GetCellView(RecyclingScroller& scroller, int32_t itemIndex, int32_t) override;

    void Start() override;

protected:
    /// `ItemCount` numbered ones, unless the sample has others.
    virtual void BuildItems() { AddNumbered(ItemCount); }
    void AddText(std::string text) { Items.Add(std::make_shared<SampleItem>(SampleItem{std::move(text)})); }
    void AddNumbered(int32_t count);
    /// A cell of the prefab, called after the item.
    template <class View>
    static View& Obtain(RecyclingScroller& scroller, const Ref<RecyclingCellView>& prefab,
                        int32_t itemIndex) {
        RecyclingCellView& view = scroller.ObtainCellView(prefab);
        view.Object().Name = "Cell " + std::to_string(itemIndex);
        return dynamic_cast<View&>(view);
    }

    CompactList<std::shared_ptr<SampleItem>> Items;
};

/// Leads to a sample.
class SceneButton final : public Component {
public:
    FIELDS(Component)
    CALLS(Component, LoadScene)
    void LoadScene(const std::string& name);
};

/// Leads back to the choice of samples.
class MenuButton final : public Component {
public:
    FIELDS(Component)
    CALLS(Component, ReturnToMenu)
    void ReturnToMenu();
};

}  // namespace vaylorn
