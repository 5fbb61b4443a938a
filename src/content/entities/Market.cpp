#include "content/entities/Market.h"

#include "content/entities/Quality.h"

namespace vaylorn {

DEFINE_FIELDS(Market, IdentifiedEntity, Title, Text2, Text3, Text4, Stalls, StallIds)
DEFINE_FIELDS(MarketOffer, IdentifiedEntity, Quality, Number1, Number2, Stall, SecondQuality, Text1, Text2,
              Text3)
DEFINE_FIELDS(MarketStall, IdentifiedEntity, Title, Text2, Text3, Number, Market, Offers, Requirements)

MarketStall::MarketStall() : Requirements(List<Shared<MarketStallRequirement>>::Empty()) {}

}  // namespace vaylorn
