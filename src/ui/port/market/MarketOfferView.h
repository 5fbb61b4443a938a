#pragma once

#include "ui/EntryViewBase.h"
#include "ui/port/DealButton.h"
#include "ui/port/QuantityStepper.h"
#include "ui/widgets/ItemPicture.h"
#include "world/trade/BasketTrader.h"

namespace vaylorn {

/// One kind of goods on a stall, to buy or to sell: its price, how much of it the player has, how much goes
/// into the basket. Its button trades this line alone.
class MarketOfferView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture, _name, _terms, _stepper, _total, _deal, _group)

    void Setup(const Shared<MarketOffer>& offer, bool isBuying);
    /// For pieces that are fitted to the ship: shown, but not for sale.
    void SetupLocked(const Shared<MarketOffer>& offer, int32_t count);
    /// In the hold or in the store; no more than that can be sold.
    void SetCount(int32_t count, bool isInHold);

    const Shared<MarketOffer>& Offer() const { return _offer; }
    TradeLine Line() const { return {_offer, _stepper->Quantity()}; }
    /// Whether its button trades anything now.
    bool IsReady() const { return _deal->IsReady(); }
    void AdjustQuantity(bool raise) { _stepper->AdjustQuantity(raise); }
    void ClearQuantity();
    Stream<Unit> Changes() const { return _stepper->Changes(); }

private:
    int32_t UnitPrice() const { return _isBuying ? _offer->Number1 : _offer->Number2; }
    void ShowTerms(const std::string& countPattern, int32_t count);
    void ShowTotal();
    void BindTooltips();

    Ref<ItemPicture> _picture;
    Ref<Label> _name;
    Ref<Label> _terms;
    Ref<QuantityStepper> _stepper;
    Ref<Label> _total;
    Ref<DealButton> _deal;
    Ref<CanvasGroup> _group;

    Shared<MarketOffer> _offer;
    bool _isBuying = true;
};

}  // namespace vaylorn
