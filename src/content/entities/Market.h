#pragma once

#include "content/entities/QualityRecords.h"

namespace vaylorn {

class MarketStall;

/// A trading place.
class Market : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    std::optional<std::string> Title, Text2, Text3, Text4;
    List<Shared<MarketStall>> Stalls;
    List<int32_t> StallIds;
};

/// One price: what is bought or sold, and for what.
class MarketOffer : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    Shared<vaylorn::Quality> Quality;
    /// What it is paid with.
    Shared<vaylorn::Quality> SecondQuality;
    /// Price for the buyer, and what a seller gets.
    int32_t Number1 = 0, Number2 = 0;
    std::optional<std::string> Text1, Text2, Text3;
    /// The stall whose `Offers` hold this one.
    Shared<MarketStall> Stall;
};

class MarketStallRequirement : public QualityRequirement {
public:
    ENTITY(QualityRequirement)
};

class MarketStall : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    /// Icon of goods that have none of their own; `ItemPicture` shows it.
    static constexpr std::string_view DefaultIconName = "Goods";

    MarketStall();

    std::optional<std::string> Title, Text2, Text3;
    int32_t Number = 0;
    /// The market whose `Stalls` hold this one.
    Shared<vaylorn::Market> Market;
    List<Shared<MarketOffer>> Offers;
    List<Shared<MarketStallRequirement>> Requirements;
};

}  // namespace vaylorn
