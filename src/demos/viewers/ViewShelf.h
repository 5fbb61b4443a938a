#pragma once

#include "content/storage/Repositories.h"
#include "demos/widgets/ColoredLabelView.h"
#include "demos/widgets/CountBarView.h"
#include "demos/widgets/IconButtonView.h"
#include "demos/widgets/ResizingBarView.h"
#include "demos/widgets/ScaledIconView.h"
#include "narrative/text/QualityChangeText.h"
#include "ui/creation/ItemCardView.h"
#include "ui/developer/EntryFields.h"
#include "ui/menus/QualityListPopupPresenter.h"
#include "ui/ship/QualityDetailRows.h"
#include "ui/ship/ToggleRowView.h"
#include "ui/story/SignedAmountView.h"
#include "ui/widgets/IconTextItemView.h"

namespace vaylorn {

/// The views that no screen of the game has asked for yet. All show the same one of some goods, and the pages
/// that cover the screen have a button each.
class ViewShelf final : public Component {
public:
    FIELDS(Component, Goods, Heading, Rename, Place, Picture, Caption, Card, Row, Amount, Bar, Count, Next,
           Section, Name)
    CALLS(Component, ListGoods, ShowNotice, ShowBanner)

    /// Ids of qualities.
    std::vector<int32_t> Goods;
    /// Of the section and of the list, until the player writes another.
    std::string Heading;
    std::string Rename;
    /// Stands before the number of the good that is shown.
    std::string Place;

    Ref<ScaledIconView> Picture;
    Ref<IconCaptionView> Caption;
    Ref<StaticItemCardView> Card;
    Ref<QualityLevelRowView> Row;
    Ref<SignedAmountView> Amount;
    Ref<ResizingBarView> Bar;
    Ref<CountBarView> Count;
    Ref<IconButtonView> Next;
    Ref<ToggleRowView> Section;
    Ref<TextEntryView> Name;

    void Start() override;

    void ListGoods();
    void ShowNotice();
    void ShowBanner();

private:
    /// The further down the list, the more there is of it.
    HeldQualityViewModel Held(size_t index) const;
    void Show(size_t index);

    Service<IQualityRepository> _qualities{this};
    Service<QualityChangeText> _texts{this};
    Service<IMainUiView> _mainView{this};
    Service<QualityListPopupPresenter> _list{this};
    std::vector<Ref<ColoredLabelView>> _cells;
    size_t _shown = 0;
};

}  // namespace vaylorn
