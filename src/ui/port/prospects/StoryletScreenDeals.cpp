#include "content/entities/EnumerableExtensions.h"
#include "engine/time/Time.h"
#include "narrative/text/QualityChangeText.h"
#include "ui/UiUtility.h"
#include "ui/port/prospects/StoryletScreenPresenter.h"

namespace vaylorn {

namespace {

/// One press must not count twice.
constexpr int64_t deafFrames = 3;

/// The first hidden quality that the prospect gives and the character lacks: its text is told once.
Shared<Quality> FirstMarkOf(const Venture& prospect, const SessionStateModel& character) {
    if (!prospect.Effects) return nullptr;
    for (const Shared<VentureEffect>& effect : prospect.Effects) {
        const Shared<Quality>& quality = effect->Quality;
        if (quality && quality->HasHiddenHeading() && !character.HasQuality(quality)) return quality;
    }
    return nullptr;
}

}  // namespace

std::string StoryletScreenPresenter::DestinationName(const Venture& prospect) {
    if (!prospect.Context) return "";
    const Shared<ContentGroup>& port = prospect.Context->Group;
    return (port && port->Name ? port->Name : prospect.Context->Name).value_or("");
}

bool StoryletScreenPresenter::IsInputUnblocked() const {
    return Time::Frame() >= _inputAllowedFromFrame && CounterPresenter::IsInputUnblocked();
}

void StoryletScreenPresenter::BlockInputBriefly() { _inputAllowedFromFrame = Time::Frame() + deafFrames; }

bool StoryletScreenPresenter::BeginDeal(const OfferEntryView& entry) {
    if (!IsInputUnblocked()) return false;
    RefreshEntries();
    if (!entry.IsReady()) return false;
    BlockInputBriefly();
    return true;
}

void StoryletScreenPresenter::EndDeal() {
    RefreshEntries();
    Hub().RefreshIndicators();
}

void StoryletScreenPresenter::Take(ItemEntryView& entry) {
    if (!BeginDeal(entry)) return;
    ProspectOffer& offer = *FindProspect(entry.Id());
    const Venture& prospect = *offer.Template;
    offer.Accepted = true;
    offer.Destination = prospect.Context;
    const Shared<Quality> mark = FirstMarkOf(prospect, Character());
    EnumerableExtensions::CollectItemResults(prospect.Effects, Character());
    EndDeal();
    ShowTakenPopup(prospect, mark && Character().HasQuality(mark) ? mark : nullptr, entry);
}

void StoryletScreenPresenter::Sell(ItemDetailDialogView& entry) {
    if (!BeginDeal(entry)) return;
    const Shared<Venture> prospect = _offers.GetProspectTemplate(entry.Id());
    const int32_t amount = entry.Quantity();
    const auto price = static_cast<int32_t>(entry.Total());
    entry.ClearQuantity();
    _offers.ReduceProspectDemand(entry.Id(), amount);
    _rules.ApplyTrade(Known().Money(), prospect->Quality, -amount, price);
    EndDeal();
    if (_offers.GetProspectDemand(entry.Id()) < 1) ShowDemandMetPopup(*prospect, entry);
}

void StoryletScreenPresenter::Buy(ItemDetailDialogView& entry) {
    if (!BeginDeal(entry)) return;
    const int32_t amount = entry.Quantity();
    const auto price = static_cast<int32_t>(entry.Total());
    entry.ClearQuantity();
    _offers.BuyBargain(entry.Id(), amount);
    Character().ChangeQuality(Known().Money(), -price);
    _rules.PlayTradeCue();
    EndDeal();
}

void StoryletScreenPresenter::ShowTakenPopup(const Venture& prospect, const Shared<Quality>& firstMark,
                                             OfferEntryView& entry) {
    // The line for the goods is tried on a stand-in: nothing that listens to the character must hear of it.
    SessionStateModel standIn;
    const Shared<QualityChangeEntry> gain = standIn.ChangeQuality(prospect.Quality, 1);
    QualitiesPanelView::Lines lines;
    if (gain) lines.push_back(gain->Accept(_text));
    // The goods are only promised: the line has their picture, but no amount beside it.
    if (auto* const goods = gain ? dynamic_cast<QualityViewModel*>(lines.front().TryGet()) : nullptr)
        goods->PreviousLevel = goods->NewLevel;
    QualitiesPanelView& popup = entry.AddResult();
    popup.Populate("", "", lines);
    popup.ShowText(
        Sentence(PortTexts::Get().Prospects.Errand,
                 {prospect.Number, prospect.Quality->Name.value_or(""), DestinationName(prospect)}),
        true);
    if (firstMark) {
        popup.ShowText(_text.ProcessText(firstMark->Text3, &Character()), false);
        popup.ShowExtraIndicator();
    }
    Reveal(popup);
}

void StoryletScreenPresenter::ShowDemandMetPopup(const Venture& prospect, OfferEntryView& entry) {
    if (!prospect.Options) return;
    const auto outcome = std::ranges::find_if(prospect.Options, [this](const Shared<VentureOption>& option) {
        return EnumerableExtensions::AllMatchOrEmpty(option->Requirements, &Character());
    });
    if (outcome == prospect.Options.end()) return;
    const RuleValue result = EnumerableExtensions::CollectItemResults((*outcome)->Effects, Character());
    QualitiesPanelView::Lines lines;
    for (const Shared<RuleEntry>& change : result.Items) {
        const Shared<TextLineViewModel> line = change->Accept(_text);
        if (!line) continue;
        line->Text = _text.ProcessText(line->Text, &Character());
        lines.push_back(line);
    }
    Hub().NotifyOutcome();
    QualitiesPanelView& popup = entry.AddResult();
    popup.Populate("", _text.ProcessText((*outcome)->Text2, &Character()), lines);
    Reveal(popup);
}

void StoryletScreenPresenter::Reveal(QualitiesPanelView& popup) const {
    popup.ApplyDescriptionMargin();
    popup.Appear();
    UiUtility::ScrollIntoView(_view->Frame->Scroll(), popup.GetRectTransform());
}

}  // namespace vaylorn
