#pragma once

#include "world/trade/TradeRules.h"

namespace vaylorn {

/// So much of one offer.
struct TradeLine {
    Shared<MarketOffer> Offer;
    int32_t Amount = 0;
};

/// What the player means to buy, or to sell, in one go.
struct Basket {
    bool IsBuying = true;
    /// Or else the goods go into the store, or come out of it.
    bool UsesHold = true;
    std::vector<TradeLine> Lines = {};
};

/// Why a deal can't be made; false when it can.
struct TradeRefusal {
    /// Too little to pay with; too little room; too little to sell; more than anybody can have.
    enum Kind { None, Funds, Room, Stock, Limit };

    Kind Reason = None;
    Shared<Quality> About = nullptr;

    explicit operator bool() const { return Reason != None; }
};

struct BasketTotals {
    /// In money; what is paid in kind is not counted.
    int64_t Price = 0;
    /// By how much the hold's load would change.
    int64_t Load = 0;
    TradeRefusal Refusal;
};

/// Trades a basket whole, or not at all: nothing is had that is not paid for, and nothing is paid for that
/// can't be had.
class BasketTrader {
public:
    BasketTrader(ICharacterProvider& characters, IKnownQualities& known, ITradeRules& rules)
        : _characters(characters), _known(known), _rules(rules) {}

    BasketTotals Weigh(const Basket& basket) const;
    /// False when it is refused or empty.
    bool Trade(const Basket& basket);

    /// What could be sold: in the hold without what is fitted, or in the store.
    int32_t Available(const Shared<Quality>& goods, bool inHold) const;
    /// Of the hold, for each piece.
    int32_t RoomFor(const Quality& goods) const;
    /// Whether the character's level could rise by so much.
    bool CanReceive(const Shared<Quality>& quality, int64_t amount) const;

private:
    using Sums = Dictionary<Shared<Quality>, int64_t>;

    CharacterEquipmentModel& Character() const { return *_characters.Current(); }
    int32_t Level(const Shared<Quality>& quality) const { return Character().GetEffectiveLevel(quality); }
    TradeRefusal CheckPurchase(const Sums& goods, const Sums& prices, int64_t load, bool usesHold) const;
    TradeRefusal CheckSale(const Sums& goods, const Sums& prices, bool usesHold) const;
    void Move(const Shared<Quality>& goods, int32_t change, bool inHold);

    ICharacterProvider& _characters;
    IKnownQualities& _known;
    ITradeRules& _rules;
};

}  // namespace vaylorn
