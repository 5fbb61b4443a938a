#pragma once

#include "content/entities/Market.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "rules/KnownQualities.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {

/// What a ship offers its buyer.
struct TradeSummary {
    int32_t Hull = 0;
    int32_t Hold = 0;
    int32_t Berths = 0;
    int32_t BurnRate = 0;
    /// How long a barrel of fuel would last, in hundredths.
    float FuelFactor = 0;
};

class ITradeRules {
public:
    using Stalls = List<Shared<MarketStall>>;

    virtual ~ITradeRules() = default;

    /// None where there is no market.
    virtual Stalls GetStalls(int32_t contextId) = 0;
    /// What the item fetches in this port: less for a ship the more its hull has suffered.
    virtual int32_t GetPrice(const Shared<Quality>& item) = 0;
    /// Of a ship, in place of the present one if there is one: less what the present fittings give that she
    /// has no room for.
    virtual TradeSummary GetTradeSummary(const Quality& ship, const Quality* present) = 0;
    virtual std::vector<Shared<MarketOffer>> GetShipsOnOffer(const MarketStall& stall) = 0;
    bool SellsShips(const MarketStall& stall) { return !GetShipsOnOffer(stall).empty(); }
    virtual bool CanTrade(bool isBuying, const MarketOffer& offer, int32_t quantity) = 0;
    /// Without what lies in slots.
    virtual int32_t GetOwnedAmount(const Shared<Quality>& item) = 0;
    virtual void ApplyTrade(const Shared<Quality>& a, const Shared<Quality>& b, int32_t amountOfB,
                            int32_t amountOfA) = 0;
    /// `ApplyTrade` ends with it.
    virtual void PlayTradeCue() = 0;
};

class TradeRules final : public ITradeRules {
public:
    TradeRules(IStoryContextRepository& contexts, IMarketRepository& markets, ICharacterProvider& characters,
               IKnownQualities& known, IEquipmentService& equipment, ISoundCueService& sounds)
        : _contexts(contexts),
          _markets(markets),
          _characters(characters),
          _known(known),
          _equipment(equipment),
          _sounds(sounds) {}

    Stalls GetStalls(int32_t contextId) override;
    int32_t GetPrice(const Shared<Quality>& item) override;
    TradeSummary GetTradeSummary(const Quality& ship, const Quality* present) override;
    std::vector<Shared<MarketOffer>> GetShipsOnOffer(const MarketStall& stall) override;
    bool CanTrade(bool isBuying, const MarketOffer& offer, int32_t quantity) override;
    int32_t GetOwnedAmount(const Shared<Quality>& item) override;
    void ApplyTrade(const Shared<Quality>& a, const Shared<Quality>& b, int32_t amountOfB,
                    int32_t amountOfA) override;
    void PlayTradeCue() override;

private:
    int32_t Level(const Shared<Quality>& quality) const {
        return _characters.Current()->GetEffectiveLevel(quality);
    }
    /// What a ship gives of a quality.
    static int32_t PartOf(const Quality& ship, const Shared<Quality>& quality);
    /// The least that a market asks for the item in money; nothing where it isn't sold for that.
    std::optional<int32_t> PriceIn(const Market& market, const Shared<Quality>& item) const;
    /// What is asked for it here, or else wherever it is cheapest.
    std::optional<int32_t> UsualPrice(const Shared<Quality>& item) const;

    IStoryContextRepository& _contexts;
    IMarketRepository& _markets;
    ICharacterProvider& _characters;
    IKnownQualities& _known;
    IEquipmentService& _equipment;
    ISoundCueService& _sounds;
};

}  // namespace vaylorn
