#include "world/trade/TradeRules.h"

#include "content/entities/StoryContext.h"
#include "engine/base/Log.h"
#include "presentation/audio/SoundSettings.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

namespace {

/// The shipyards of the two quays pay a fixed sum less for a damaged ship; everybody else counts the dents.
constexpr int32_t shipyards[] = {107259, 107743};
constexpr int32_t damagedBy = 10, damageDiscount = 500, pricePerDent = 3;

}  // namespace

ITradeRules::Stalls TradeRules::GetStalls(int32_t contextId) {
    const Shared<StoryContext> context = _contexts.Get(contextId);
    if (!context) Log::Error("there is no place " + std::to_string(contextId) + " to trade in");
    return context && context->Market ? context->Market->Stalls : Stalls::Empty();
}

std::optional<int32_t> TradeRules::PriceIn(const Market& market, const Shared<Quality>& item) const {
    std::optional<int32_t> least;
    for (const Shared<MarketStall>& stall : market.Stalls) {
        for (const Shared<MarketOffer>& offer : stall->Offers) {
            // A price of 1 for both sides stands for goods that are only given away.
            const bool isGift = offer->Number1 == 1 && offer->Number2 == 1;
            if (isGift || offer->Number1 < 1) continue;
            if (!(offer->Quality == item) || !(offer->SecondQuality == _known.Money())) continue;
            least = std::min(least.value_or(offer->Number1), offer->Number1);
        }
    }
    return least;
}

std::optional<int32_t> TradeRules::UsualPrice(const Shared<Quality>& item) const {
    // Whoever sells such things himself gives what he asks: with the price of another port, a captain could
    // make money by changing to and fro.
    const Shared<StoryContext> here = _characters.Current()->CurrentContext;
    if (here && here->Market) {
        if (const std::optional<int32_t> price = PriceIn(*here->Market, item)) return price;
    }
    std::optional<int32_t> least;
    for (const Shared<Market>& market : _markets.GetAll()) {
        if (const std::optional<int32_t> price = PriceIn(*market, item))
            least = std::min(least.value_or(*price), *price);
    }
    return least;
}

int32_t TradeRules::GetPrice(const Shared<Quality>& item) {
    const std::optional<int32_t> usual = UsualPrice(item);
    if (!usual) return 0;
    const int64_t damage = int64_t{Level(_known.MostHull())} - Level(_known.Hull());
    const std::optional<int32_t> place = _characters.Current()->ContextId();
    const bool isShipyard =
        place && std::find(std::begin(shipyards), std::end(shipyards), *place) != std::end(shipyards);
    const int64_t discount = isShipyard ? (damage > damagedBy ? damageDiscount : 0) : pricePerDent * damage;
    return static_cast<int32_t>(
        std::clamp<int64_t>(*usual - discount, 0, std::numeric_limits<int32_t>::max()));
}

int32_t TradeRules::PartOf(const Quality& ship, const Shared<Quality>& quality) {
    if (!ship.Amounts) return 0;
    for (const Shared<QualityAmount>& part : ship.Amounts) {
        if (part->Quality == quality) return part->Amount;
    }
    return 0;
}

TradeSummary TradeRules::GetTradeSummary(const Quality& ship, const Quality* present) {
    const Shared<Quality> burnRate = _known.BurnRate();
    TradeSummary summary{.Hull = PartOf(ship, _known.MostHull()),
                         .Hold = PartOf(ship, _known.HoldCapacity()),
                         .Berths = PartOf(ship, _known.MostCrew()),
                         .BurnRate = PartOf(ship, burnRate)};
    int32_t others = 0;
    if (present) {
        others = Level(burnRate) - PartOf(*present, burnRate);
        for (const Shared<Quality>& fitting : _equipment.FittingsWithoutRoom(ship)) {
            summary.Hull -= PartOf(*fitting, _known.MostHull());
            summary.Hold -= PartOf(*fitting, _known.HoldCapacity());
            summary.Berths -= PartOf(*fitting, _known.MostCrew());
            others -= PartOf(*fitting, burnRate);
        }
    }
    summary.FuelFactor =
        std::ceil(VesselHeatSupplyTicker::SupplyFactor(summary.BurnRate + others) * 100) / 100;
    return summary;
}

std::vector<Shared<MarketOffer>> TradeRules::GetShipsOnOffer(const MarketStall& stall) {
    std::vector<Shared<MarketOffer>> ships;
    if (!stall.Offers) return ships;
    std::copy_if(stall.Offers.begin(), stall.Offers.end(), std::back_inserter(ships),
                 [this](const auto& offer) {
                     return offer->Quality && offer->Quality->QualityLink1 == _known.ShipSlot();
                 });
    return ships;
}

bool TradeRules::CanTrade(bool isBuying, const MarketOffer& offer, int32_t quantity) {
    if (quantity < 1) return false;
    if (!isBuying) return quantity <= GetOwnedAmount(offer.Quality);
    const Shared<Quality> crew = _known.Crew();
    if (offer.Quality == crew && Level(_known.MostCrew()) <= Level(crew)) return false;
    return Level(offer.SecondQuality) >= int64_t{offer.Number1} * quantity;
}

int32_t TradeRules::GetOwnedAmount(const Shared<Quality>& item) {
    const int32_t inSlots = _equipment.HasSlotOfKind(item->Category)
                                ? _equipment.CountEquipped(*_characters.Current(), item->Id)
                                : 0;
    return Level(item) - inSlots;
}

void TradeRules::ApplyTrade(const Shared<Quality>& a, const Shared<Quality>& b, int32_t amountOfB,
                            int32_t amountOfA) {
    _characters.Current()->ChangeQuality(a, amountOfA);
    _characters.Current()->ChangeQuality(b, amountOfB);
    PlayTradeCue();
}

void TradeRules::PlayTradeCue() { _sounds.PlayCue(_sounds.CueTable().UI.Trade); }

}  // namespace vaylorn
