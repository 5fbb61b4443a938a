#pragma once

#include "ui/port/CounterPresenter.h"
#include "ui/port/market/MarketOfferView.h"
#include "ui/port/market/TradePanelView.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

/// A stall of the market. The player fills a basket, to buy or to sell, and trades it in one go or line by
/// line. With a harbour pass, goods can go straight into the store of a home port, or come out of it.
class MarketScreenPresenter final : public CounterPresenter {
public:
    FIELDS(CounterPresenter)

    MarketScreenPresenter(BasketTrader& trader, IQualityChangeSource& changes)
        : CounterPresenter(ScreenId::Market, "Market"), _trader(trader), _changes(changes) {}

    void Open(const Shared<MarketStall>& stall);
    void Open() override { Open(Shared<MarketStall>(_stall)); }
    void RefreshHeader() override;

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void RegisterActions() override;
    void OnClosed() override;

private:
    bool HasStore() const;
    std::vector<Shared<MarketOffer>> ListedOffers() const;
    /// For one side, with an empty basket. Gives what is to be selected first.
    Ref<Selectable> ListGoods();
    void AddEntry(const Shared<MarketOffer>& offer);
    void ShowCount(MarketOfferView& entry) const;
    void OnQualityChanged(const Shared<Quality>& quality);

    void ShowTab(bool isBuying, bool usesHold);
    Ref<MarketOfferView> SelectedEntry() const;
    void AdjustSelected(bool raise);
    void ResetAllEntries();
    Basket WholeBasket() const;
    void ConfirmIfPossible();
    void Trade(const Basket& basket);

    BasketTrader& _trader;
    IQualityChangeSource& _changes;

    Shared<MarketStall> _stall;
    bool _isBuying = true;
    bool _usesHold = true;
    Ref<TradePanelView> _view;
    std::vector<Ref<MarketOfferView>> _entries;
};

}  // namespace vaylorn
