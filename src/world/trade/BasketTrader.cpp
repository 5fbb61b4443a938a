#include "world/trade/BasketTrader.h"

#include "content/CategoryCodes.h"

namespace vaylorn {

namespace {

constexpr int64_t highestLevel = std::numeric_limits<int32_t>::max();

/// Held just above every level, so that sums of prices can't overflow.
int64_t PriceOf(const TradeLine& line, bool isBuying) {
    const int64_t each = isBuying ? line.Offer->Number1 : line.Offer->Number2;
    return std::clamp<int64_t>(each * line.Amount, 0, highestLevel + 1);
}

}  // namespace

int32_t BasketTrader::Available(const Shared<Quality>& goods, bool inHold) const {
    if (inHold) return std::max(_rules.GetOwnedAmount(goods), 0);
    const int32_t* const stowed = Character().QualityValues.Find(goods);
    return stowed ? std::max(*stowed, 0) : 0;
}

int32_t BasketTrader::RoomFor(const Quality& goods) const {
    // Equipment lies in the hold until it is fitted.
    if (CategoryCodes::IsSlotKind(goods.Category)) return 1;
    return goods.Possessions ? goods.GetLevel(_known.HoldLoad()) : 0;
}

bool BasketTrader::CanReceive(const Shared<Quality>& quality, int64_t amount) const {
    quality->ResolveMaxLevel(Character());
    const int64_t most =
        quality == _known.Crew() ? Level(_known.MostCrew()) : quality->MaxLevel.value_or(highestLevel);
    return Level(quality) + amount <= most;
}

BasketTotals BasketTrader::Weigh(const Basket& basket) const {
    BasketTotals totals;
    // A stall may list the same goods twice.
    Sums goods, prices;
    for (const TradeLine& line : basket.Lines) {
        if (line.Amount < 1) continue;
        goods[line.Offer->Quality] += line.Amount;
        prices[line.Offer->SecondQuality] += PriceOf(line, basket.IsBuying);
        if (basket.UsesHold) totals.Load += int64_t{RoomFor(*line.Offer->Quality)} * line.Amount;
    }
    if (const int64_t* const money = prices.Find(_known.Money())) totals.Price = *money;
    if (!basket.IsBuying) totals.Load = -totals.Load;
    totals.Refusal = basket.IsBuying ? CheckPurchase(goods, prices, totals.Load, basket.UsesHold)
                                     : CheckSale(goods, prices, basket.UsesHold);
    return totals;
}

TradeRefusal BasketTrader::CheckPurchase(const Sums& goods, const Sums& prices, int64_t load,
                                         bool usesHold) const {
    for (const auto& [payment, price] : prices) {
        if (Available(payment, true) < price) return {TradeRefusal::Funds, payment};
    }
    if (load > 0 && Level(_known.HoldLoad()) + load > Level(_known.HoldCapacity()))
        return {TradeRefusal::Room};
    for (const auto& [item, amount] : goods) {
        const bool fits =
            usesHold ? CanReceive(item, amount) : Available(item, false) + amount <= highestLevel;
        if (!fits) return {TradeRefusal::Limit, item};
    }
    return {};
}

TradeRefusal BasketTrader::CheckSale(const Sums& goods, const Sums& prices, bool usesHold) const {
    for (const auto& [item, amount] : goods) {
        if (Available(item, usesHold) < amount) return {TradeRefusal::Stock, item};
    }
    for (const auto& [payment, price] : prices) {
        if (!CanReceive(payment, price)) return {TradeRefusal::Limit, payment};
    }
    return {};
}

bool BasketTrader::Trade(const Basket& basket) {
    if (Weigh(basket).Refusal) return false;
    const int32_t sign = basket.IsBuying ? 1 : -1;
    bool isDone = false;
    for (const TradeLine& line : basket.Lines) {
        if (line.Amount < 1) continue;
        Move(line.Offer->Quality, sign * line.Amount, basket.UsesHold);
        Character().ChangeQuality(line.Offer->SecondQuality,
                                  -sign * static_cast<int32_t>(PriceOf(line, basket.IsBuying)));
        isDone = true;
    }
    if (isDone) _rules.PlayTradeCue();
    return isDone;
}

void BasketTrader::Move(const Shared<Quality>& goods, int32_t change, bool inHold) {
    if (inHold) {
        Character().ChangeQuality(goods, change);
    } else if ((Character().QualityValues[goods] += change) < 1) {
        Character().QualityValues.Remove(goods);
    }
}

}  // namespace vaylorn
