#include "ui/port/market/MarketScreenPresenter.h"

#include "ui/CreateView.h"
#include "ui/port/PortTexts.h"
#include "ui/widgets/TextViews.h"

namespace vaylorn {

void MarketScreenPresenter::Open(const Shared<MarketStall>& stall) {
    if (!stall) return;
    _stall = stall;
    _isBuying = _usesHold = true;
    CounterPresenter::Open();
    ShowBackdrop(stall->Text3);
}

void MarketScreenPresenter::OnClosed() {
    _stall = nullptr;
    _entries.clear();
}

bool MarketScreenPresenter::HasStore() const {
    return GameState().IsInHomePort && Character().HasQuality(Known().HarbourPass());
}

ScreenPresenterBase::Parts MarketScreenPresenter::Build(Transform& parent) {
    TradePanelView& view = CreateView<TradePanelView>(parent);
    _view = view;
    view.Setup(_stall->Title.value_or(""), _stall->Text2.value_or(""));
    view.Frame->Scroll().EnableStickScrolling([this] { return ShouldAutoSelect(); }, true);
    const auto onClick = [&](const Ref<Button>& button, auto action) {
        button->Clicked().Subscribe(view, [this, action] {
            if (IsInputUnblocked()) action();
        });
    };
    onClick(view.BuyButton, [this] { ShowTab(true, _usesHold); });
    onClick(view.SellButton, [this] { ShowTab(false, _usesHold); });
    onClick(view.HoldButton, [this] { ShowTab(_isBuying, true); });
    onClick(view.StoreButton, [this] { ShowTab(_isBuying, false); });
    onClick(view.ClearButton, [this] { ResetAllEntries(); });
    onClick(view.ConfirmButton, [this] { ConfirmIfPossible(); });
    for (const Ref<Button>& button : {view.ClearButton, view.ConfirmButton})
        EventsOf(button->Object()).Selects().Subscribe(view, [this] { RefreshPrompts(); });
    _changes.QualityChanges().Subscribe(
        view, [this](const Shared<CharacterQuality>& changed) { OnQualityChanged(changed->Quality); });
    return PartsOf(*view.Frame, ListGoods());
}

std::vector<Shared<MarketOffer>> MarketScreenPresenter::ListedOffers() const {
    std::vector<Shared<MarketOffer>> offers;
    if (!_stall->Offers) return offers;
    std::ranges::copy_if(_stall->Offers, std::back_inserter(offers),
                         [this](const Shared<MarketOffer>& offer) {
                             return offer->Quality && offer->SecondQuality &&
                                    (_isBuying ? offer->Number1 : offer->Number2) > 0;
                         });
    if (_isBuying) return offers;
    std::ranges::stable_partition(
        offers, [this](const auto& offer) { return _trader.Available(offer->Quality, _usesHold) > 0; });
    return offers;
}

Ref<Selectable> MarketScreenPresenter::ListGoods() {
    PanelFrameView& frame = *_view->Frame;
    frame.ClearContent();
    frame.Scroll().ResetToTop();
    _entries.clear();
    const std::vector<Shared<MarketOffer>> offers = ListedOffers();
    std::vector<std::pair<Shared<MarketOffer>, int32_t>> allFitted;
    for (const Shared<MarketOffer>& offer : offers) {
        const int32_t loose = _trader.Available(offer->Quality, true);
        const int32_t fitted = _isBuying || !_usesHold ? 0 : Level(offer->Quality) - loose;
        if (fitted > 0) allFitted.emplace_back(offer, fitted);
        if (fitted == 0 || loose > 0) AddEntry(offer);
    }
    for (const auto& [offer, fitted] : allFitted)
        CreateView<MarketOfferView>(frame.Content()).SetupLocked(offer, fitted);
    const MarketTexts& texts = PortTexts::Get().Market;
    if (offers.empty())
        CreateView<PlainTextView>(frame.Content())
            .SetText(_isBuying ? texts.SellsNothing : texts.BuysNothing);

    Selectables column;
    for (const Ref<MarketOfferView>& entry : _entries) column.push_back(entry->Button);
    _view->SetEntries(column);
    RefreshHeader();
    return column.empty() ? _view->ConfirmButton : column.front();
}

void MarketScreenPresenter::AddEntry(const Shared<MarketOffer>& offer) {
    MarketOfferView& entry = CreateView<MarketOfferView>(_view->Frame->Content());
    entry.Setup(offer, _isBuying);
    ShowCount(entry);
    entry.Changes().Subscribe(entry, [this] { RefreshHeader(); });
    entry.Selects().Subscribe(entry, [this] { RefreshPrompts(); });
    entry.Clicks().Subscribe(entry, [this, &entry] {
        if (IsInputUnblocked()) Trade({_isBuying, _usesHold, {entry.Line()}});
    });
    _entries.emplace_back(entry);
}

void MarketScreenPresenter::ShowCount(MarketOfferView& entry) const {
    entry.SetCount(_trader.Available(entry.Offer()->Quality, _usesHold), _usesHold);
}

void MarketScreenPresenter::OnQualityChanged(const Shared<Quality>& quality) {
    for (const Ref<MarketOfferView>& entry : _entries) {
        if (entry->Offer()->Quality == quality) ShowCount(*entry);
    }
    RefreshHeader();
}

void MarketScreenPresenter::RefreshHeader() {
    if (!_view) return;
    _view->SetMode(_isBuying, _usesHold, HasStore());
    _view->SetValues(Level(Known().Money()), Level(Known().HoldLoad()), Level(Known().HoldCapacity()));
    const Basket basket = WholeBasket();
    _view->PreviewChange(_trader.Weigh(basket), basket.Lines.empty());
    RefreshPrompts();
}

void MarketScreenPresenter::ShowTab(bool isBuying, bool usesHold) {
    if ((isBuying == _isBuying && usesHold == _usesHold) || (!usesHold && !HasStore())) return;
    _isBuying = isBuying;
    _usesHold = usesHold;
    SetFirstSelection(ListGoods()->Object());
    RefreshPrompts();
}

Ref<MarketOfferView> MarketScreenPresenter::SelectedEntry() const {
    const auto found = std::ranges::find_if(_entries, [](const auto& entry) { return entry->IsSelected(); });
    return found == _entries.end() ? nullptr : *found;
}

void MarketScreenPresenter::AdjustSelected(bool raise) {
    if (const Ref<MarketOfferView> entry = SelectedEntry()) entry->AdjustQuantity(raise);
}

void MarketScreenPresenter::ResetAllEntries() {
    for (const Ref<MarketOfferView>& entry : _entries) entry->ClearQuantity();
    if (_view->ClearButton->IsSelected()) Devices().Select(_view->ConfirmButton->Object());
    RefreshHeader();
}

Basket MarketScreenPresenter::WholeBasket() const {
    Basket basket{_isBuying, _usesHold};
    for (const Ref<MarketOfferView>& entry : _entries) {
        if (const TradeLine line = entry->Line(); line.Amount > 0) basket.Lines.push_back(line);
    }
    return basket;
}

void MarketScreenPresenter::ConfirmIfPossible() {
    const Basket basket = WholeBasket();
    if (_trader.Weigh(basket).Price > 0) Trade(basket);
}

void MarketScreenPresenter::Trade(const Basket& basket) {
    if (!_trader.Trade(basket)) return;
    for (const Ref<MarketOfferView>& entry : _entries) {
        if (std::ranges::count(basket.Lines, entry->Offer().TryGet(),
                               [](const TradeLine& line) { return line.Offer.TryGet(); }))
            entry->ClearQuantity();
        ShowCount(*entry);
    }
    Hub().NotifyMarketTrade();
}

void MarketScreenPresenter::RegisterActions() {
    CounterPresenter::RegisterActions();
    OnAction(ActionId::NextTab, [this] { ShowTab(!_isBuying, _usesHold); });
    OnAction(ActionId::PreviousTab, [this] { ShowTab(_isBuying, !_usesHold); });
    OnAction(ActionId::Horn, [this] { ConfirmIfPossible(); });
    OnStep([this](bool raise) { AdjustSelected(raise); });
}

void MarketScreenPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    const MarketTexts& texts = PortTexts::Get().Market;
    const Ref<MarketOfferView> line = SelectedEntry();
    const bool putsBack = _view->ClearButton->IsSelected();
    const std::string& one = _isBuying ? texts.Buy : texts.Sell;
    const std::string& all = _isBuying ? texts.BuyAll : texts.SellAll;
    prompts.Show(PromptKind::Choose,
                 line       ? one
                 : putsBack ? texts.PutBack
                            : all,
                 StateOf(putsBack || (line ? line->IsReady() : _view->IsReady())));
    prompts.Show(PromptKind::Options, all, StateOf(_view->IsReady()));
    ShowLastPrompts(prompts);
}

}  // namespace vaylorn
