#include "demos/viewers/ViewShelf.h"

#include "content/storage/ResourceLoader.h"
#include "regions/AnimatedBannerView.h"
#include "ui/CreateView.h"
#include "ui/menus/options/ControlsNoticeView.h"

namespace vaylorn {

namespace {

Ref<Sprite> IconOf(const HeldQualityViewModel& good) {
    return ResourceLoader::Load(good.LevelIcon, SpriteKind::Icon);
}

}  // namespace

void ViewShelf::Start() {
    for (size_t i = 0; i < Goods.size(); ++i) {
        ColoredLabelView& cell = CreateView<ColoredLabelView>(Section->EntryParent());
        cell.Setup(Held(i), false);
        cell.SetClickAction([this, i] { Show(i); }, "");
        _cells.emplace_back(cell);
        CreateView<QualityLevelRowView>(Section->DetailParent()).Setup(Held(i));
    }
    Section->Setup(Heading, false);
    Section->Clicks().Subscribe(*this, [this] { Section->Toggle(); });
    Name->Setup({Rename});
    Name->Clicks().Subscribe(*this, [this] { Section->Setup(Name->Text(), Section->IsOn()); });
    Next->Clicks().Subscribe(*this, [this] { Show((_shown + 1) % Goods.size()); });
    Count->Setup(static_cast<int32_t>(Goods.size()), 0, Place);
    Show(0);
}

HeldQualityViewModel ViewShelf::Held(size_t index) const {
    QualityAmount amount;
    amount.Quality = _qualities->Get(Goods.at(index));
    amount.Amount = static_cast<int32_t>(index) + 1;
    return HeldQualityViewModel::FromAmount(amount, nullptr, *_texts);
}

void ViewShelf::Show(size_t index) {
    const HeldQualityViewModel before = Held(std::exchange(_shown, index));
    const HeldQualityViewModel good = Held(index);
    const HeldQualityViewModel next = Held((index + 1) % Goods.size());
    for (size_t i = 0; i < _cells.size(); ++i) _cells[i]->Setup(Held(i), i == index);
    Picture->SetIcon(IconOf(good));
    Caption->Setup(IconOf(good), good.QualityName);
    Card->SetItem(good);
    Row->Setup(good);
    Amount->Setup(good.QualityName, good.Description, good.Level - before.Level, IconOf(good));
    Bar->SetValue(static_cast<float>(good.Level) / static_cast<float>(Goods.size()));
    Count->SetCount(static_cast<int32_t>(index) + 1);
    Next->SetIcon(IconOf(next));
    Next->SetLabel(next.QualityName);
}

void ViewShelf::ListGoods() { _list->Show(Section->Label(), "", nullptr, Goods); }

void ViewShelf::ShowNotice() {
    ControlsNoticeView& notice = CreateView<ControlsNoticeView>(_mainView->ScreenRoot());
    notice.Show([view = Ref(notice)] {
        if (view) view->Close();
    });
}

void ViewShelf::ShowBanner() {
    AnimatedBannerView& banner = CreateView<AnimatedBannerView>(_mainView->ScreenRoot());
    banner.Show([&banner] { banner.Hide([&banner] { banner.Close(); }); });
}

}  // namespace vaylorn
