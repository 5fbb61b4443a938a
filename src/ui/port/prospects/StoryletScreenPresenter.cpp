#include "ui/port/prospects/StoryletScreenPresenter.h"

#include "engine/time/Timers.h"
#include "ui/CreateView.h"
#include "ui/UiUtility.h"
#include "ui/port/RefusalText.h"
#include "ui/widgets/TextViews.h"

namespace vaylorn {

StoryletScreenPresenter::StoryletScreenPresenter(IProspectBargainService& offers, ITradeRules& rules,
                                                 BasketTrader& trader, QualityChangeText& text,
                                                 IQualityChangeSource& changes)
    : CounterPresenter(ScreenId::Prospects, "Exchange"),
      _offers(offers),
      _rules(rules),
      _trader(trader),
      _text(text),
      _changes(changes) {
    _offers.SetStoryletScreen(*this);
}

void StoryletScreenPresenter::SetTitles(const std::string& title, const std::string& subtitle) {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    const std::string& usual = IsHomePort() ? texts.HomeSubtitle : texts.AwaySubtitle;
    _title = title.empty() ? texts.Title : title;
    _subtitle = subtitle.empty() ? usual : subtitle + " " + usual;
}

void StoryletScreenPresenter::Open() {
    CounterPresenter::Open();
    ShowBackdrop();
}

void StoryletScreenPresenter::OnClosed() {
    _entries.clear();
    _offeredEntries.clear();
    _tradeEntries.clear();
}

StoryletScreenPresenter::Prospects StoryletScreenPresenter::ProspectsWhere(
    const std::function<bool(const ProspectOffer&)>& test) const {
    Prospects found;
    for (const Shared<ProspectOffer>& prospect : Character().ContextRecords) {
        if (test(*prospect)) found.push_back(prospect);
    }
    return found;
}

Shared<ProspectOffer> StoryletScreenPresenter::FindProspect(int32_t id) const {
    const Prospects found = ProspectsWhere([id](const ProspectOffer& one) { return one.Template->Id == id; });
    return found.empty() ? nullptr : found.front();
}

ScreenPresenterBase::Parts StoryletScreenPresenter::Build(Transform& parent) {
    OnClosed();
    _view = CreateView<TextListPanelView>(parent);
    PanelFrameView& frame = *_view->Frame;
    frame.Scroll().EnableStickScrolling([this] { return ShouldAutoSelect(); }, true, true);
    _summary = CreateView<ItemListSummaryView>(frame.Footer());
    _summary->Show(_offers.DaysUntilRefresh(), IsHomePort());

    AddOffered();
    AddDeliveries();
    if (!IsHomePort()) AddBargains();
    RefreshEntries();
    _changes.QualityChanges().Subscribe(*_view, [this] { RefreshEntries(); });

    Selectables column;
    for (const Ref<OfferEntryView>& entry : _entries) column.push_back(entry->Button);
    UiUtility::LinkListVertical(column);
    return PartsOf(frame, column.empty() ? nullptr : column.front());
}

void StoryletScreenPresenter::AddHeader(const std::string& text) const {
    CreateView<PlainTextView>(_view->Frame->Content()).SetText(text);
}

void StoryletScreenPresenter::AddOffered() {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    const Prospects offered = ProspectsWhere([this](const ProspectOffer& one) {
        return !one.Accepted && one.Location == Character().CurrentContext &&
               (IsHomePort() || one.SecondPool);
    });
    if (IsHomePort()) {
        AddHeader(offered.empty() ? texts.NoProspects : texts.Offered);
    } else if (!offered.empty()) {
        AddHeader(texts.Contraband);
    }
    for (const Shared<ProspectOffer>& offer : offered) {
        const Venture& prospect = *offer->Template;
        ItemEntryView& entry = CreateView<ItemEntryView>(_view->Frame->Content());
        entry.Show(VentureViewModel(prospect, Character(), _text, offer->Demand), *prospect.Quality,
                   DestinationName(prospect));
        entry.Clicks().Subscribe(entry, [this, &entry] { Take(entry); });
        _offeredEntries.emplace_back(entry);
        Enlist(entry);
    }
}

void StoryletScreenPresenter::AddDeliveries() {
    const Prospects due = ProspectsWhere([this](const ProspectOffer& one) {
        return one.Accepted && one.Demand > 0 && one.Destination &&
               one.Destination == Character().CurrentContext;
    });
    if (!due.empty()) AddHeader(PortTexts::Get().Prospects.Deliveries);
    for (const Shared<ProspectOffer>& offer : due) {
        const Venture& prospect = *offer->Template;
        CreateTradeEntry(&StoryletScreenPresenter::Sell)
            .ShowDelivery(VentureViewModel(prospect, Character(), _text, offer->Demand), *prospect.Quality);
    }
}

void StoryletScreenPresenter::AddBargains() {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    const std::vector<Shared<QualityMilestone>> bargains = _offers.GetBargainsHere();
    AddHeader(bargains.empty() ? texts.NoBargains : texts.Bargains);
    for (const Shared<QualityMilestone>& bargain : bargains) {
        CreateTradeEntry(&StoryletScreenPresenter::Buy)
            .ShowBargain(MilestoneViewModel(*bargain, Character(), _text), *bargain->Quality);
    }
}

ItemDetailDialogView& StoryletScreenPresenter::CreateTradeEntry(
    void (StoryletScreenPresenter::*deal)(ItemDetailDialogView&)) {
    ItemDetailDialogView& entry = CreateView<ItemDetailDialogView>(_view->Frame->Content());
    entry.Changes().Subscribe(entry, [this] { RefreshEntries(); });
    entry.Clicks().Subscribe(entry, [this, &entry, deal] { (this->*deal)(entry); });
    _tradeEntries.emplace_back(entry);
    Enlist(entry);
    return entry;
}

void StoryletScreenPresenter::Enlist(OfferEntryView& entry) {
    entry.Selects().Subscribe(entry, [this, &entry] {
        RefreshPrompts();
        if (!Devices().HasSelection()) return;
        // The list now scrolls to the button, and would leave out what is offered.
        AfterFrames(1).Subscribe(entry, [this, &entry] {
            if (entry.IsSelected())
                UiUtility::ScrollIntoView(_view->Frame->Scroll(), entry.GetRectTransform());
        });
    });
    _entries.emplace_back(entry);
}

Ref<OfferEntryView> StoryletScreenPresenter::SelectedEntry() const {
    const auto found = std::ranges::find_if(_entries, [](const auto& entry) { return entry->IsSelected(); });
    return found == _entries.end() ? nullptr : *found;
}

std::string StoryletScreenPresenter::LimitText() const {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    const Prospects taken =
        ProspectsWhere([](const ProspectOffer& one) { return one.Accepted && one.Demand > 0; });
    const auto contraband = std::ranges::count_if(taken, [](const auto& one) { return one->SecondPool; });
    const int32_t mostContraband = Configuration().ProspectCountSecondPool;
    if (!IsHomePort() && contraband >= mostContraband)
        return Sentence(texts.EnoughContraband, {mostContraband});
    return std::ssize(taken) >= Configuration().MaxTakenProspects ? texts.BookFull : "";
}

void StoryletScreenPresenter::RefreshEntries() {
    const std::string limit = LimitText();
    _view->SetTexts(_title, limit.empty() ? _subtitle : _subtitle + " " + limit);
    _summary->SetCount(Level(Known().Money()));
    for (const Ref<ItemEntryView>& entry : _offeredEntries) RefreshProspectEntry(*entry);
    for (const Ref<ItemDetailDialogView>& entry : _tradeEntries)
        entry->IsSellEntry() ? RefreshSellEntry(*entry) : RefreshBuyEntry(*entry);
    RefreshPrompts();
}

void StoryletScreenPresenter::RefreshProspectEntry(ItemEntryView& entry) const {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    const Shared<ProspectOffer> offer = FindProspect(entry.Id());
    if (!offer) return entry.SetLocked(texts.Lapsed);
    if (offer->Accepted) return entry.MarkTaken();
    entry.SetLocked(offer->Template->RequirementsMet(&Character()) ? LimitText() : texts.Unmet);
}

void StoryletScreenPresenter::RefreshSellEntry(ItemDetailDialogView& entry) const {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    const Shared<ProspectOffer> offer = FindProspect(entry.Id());
    if (!offer) return entry.ShowTotal(texts.Lapsed);
    entry.SetLimits(offer->Demand, _trader.Available(offer->Template->Quality, true));
    if (offer->Demand > 0 && !offer->Template->RequirementsMet(&Character()))
        return entry.ShowTotal(texts.Unmet);
    const bool canBePaid = _trader.CanReceive(Known().Money(), entry.Total());
    entry.ShowTotal(canBePaid ? "" : RefusalText({TradeRefusal::Limit, Known().Money()}));
}

void StoryletScreenPresenter::RefreshBuyEntry(ItemDetailDialogView& entry) const {
    const int32_t stock = _offers.GetBargainStock(entry.Id());
    entry.SetAvailable(stock);
    if (stock < 1) return entry.ShowTotal("");
    const Shared<QualityMilestone> bargain = _offers.GetBargainTemplate(entry.Id());
    if (!bargain->RequirementsMet(&Character())) return entry.Withhold(PortTexts::Get().Prospects.Unmet);
    const int64_t room = int64_t{_trader.RoomFor(*bargain->Quality)} * entry.Quantity();
    entry.SetCounts(Level(Known().HoldLoad()) + room, Level(Known().HoldCapacity()));
    if (Level(Known().Money()) < entry.Total())
        return entry.ShowTotal(RefusalText({TradeRefusal::Funds, Known().Money()}));
    const bool fits = _trader.CanReceive(bargain->Quality, entry.Quantity());
    entry.ShowTotal(fits ? "" : RefusalText({TradeRefusal::Limit, bargain->Quality}));
}

void StoryletScreenPresenter::RegisterActions() {
    CounterPresenter::RegisterActions();
    OnAction(ActionId::Horn, [this] {
        if (const Ref<OfferEntryView> entry = SelectedEntry()) entry->OpenOptionsPopup();
    });
    OnStep([this](bool raise) {
        for (const Ref<ItemDetailDialogView>& entry : _tradeEntries) {
            if (entry->IsSelected()) return entry->StepAmount(raise);
        }
    });
}

void StoryletScreenPresenter::OnFocusChanged(bool hasFocus) {
    CounterPresenter::OnFocusChanged(hasFocus);
    if (hasFocus) BlockInputBriefly();
}

void StoryletScreenPresenter::OnMenuLeaves() {
    BlockInputBriefly();
    UiUtility::ScrollToNormalized(_view->Frame->Scroll(), 1);
}

void StoryletScreenPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    const ProspectTexts& texts = PortTexts::Get().Prospects;
    const Ref<OfferEntryView> selected = SelectedEntry();
    prompts.Show(PromptKind::Choose, texts.Choose, StateOf(selected && selected->IsReady()));
    prompts.Show(PromptKind::Options, texts.Details, StateOf(selected && selected->HasOptions()));
    ShowLastPrompts(prompts);
}

}  // namespace vaylorn
