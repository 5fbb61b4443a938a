#include "ui/port/prospects/OfferEntryView.h"

#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/port/PortTexts.h"
#include "ui/widgets/ToggleIconEntry.h"

namespace vaylorn {

void OfferEntryView::ShowOffer(int32_t id, const std::string& name, const std::string& description,
                               const Quality& goods,
                               const std::vector<RequirementLineViewModel>& requirements) {
    _id = id;
    _requirements = requirements;
    // Recorded players click by name.
    Object().Name = name;
    _name->SetText(name);
    _description->SetText(description);
    _picture->Show(goods.Text4.value_or(""), goods.Number7, goods.Category);
    const std::string goodsName = goods.Name.value_or(""), text = Texts().DescribeQuality(goods);
    Tooltips().BindEntry(_picture->Object(), goodsName, text, goods.Category);
    Tooltips().BindSelected(Button->Object(), goodsName, text, goods.Category);
    _options->Object().SetActive(HasOptions());
    for (const RequirementLineViewModel& requirement : requirements) {
        auto& icon = CreateView<ToggleIconEntry>(*_options);
        icon.SetItemWithTooltip(requirement);
        icon.Button->SetEnabled(false);
    }
}

QualitiesPanelView& OfferEntryView::AddResult() {
    _popupParent->Object().SetActive(true);
    return CreateView<QualitiesPanelView>(*_popupParent);
}

void OfferEntryView::Unbind() {
    _optionsPopup.Close();
    EntryViewBase::Unbind();
}

void ItemEntryView::Show(const VentureViewModel& prospect, const Quality& goods,
                         const std::string& destination) {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    ShowOffer(prospect.Id, prospect.Name, prospect.Text, goods, prospect.Requirements);
    ShowTerms(Sentence(texts.Terms, {prospect.Number, prospect.QualityName, destination, prospect.Price}));
    Deal().SetLabel(texts.Take);
    SoundClicks(Button);
}

void ItemEntryView::SetLocked(const std::string& reason) {
    ShowRemark(reason);
    Deal().SetReady(reason.empty());
}

void ItemEntryView::MarkTaken() {
    ShowRemark("");
    Deal().SetLabel(PortTexts::Get().Prospects.Taken);
    Deal().SetReady(false);
}

}  // namespace vaylorn
