#pragma once

#include "content/entities/QualityMilestone.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Venture.h"

namespace vaylorn {

/// A delivery that a place offers, or that the character has accepted.
class ProspectOffer : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, Location, Destination, TemplateId, Template, ExpiryDay, Accepted, Demand,
           SecondPool)
    Shared<StoryContext> Location;
    Shared<StoryContext> Destination;
    int32_t TemplateId = 0;
    Shared<Venture> Template;
    int32_t ExpiryDay = 0;
    bool Accepted = false;
    int32_t Demand = 0;
    /// From the pool of special deliveries.
    bool SecondPool = false;
};

/// Goods that a place offers below their price.
class BargainOffer : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, Location, TemplateId, Template, ExpiryDay, Stock)
    Shared<StoryContext> Location;
    int32_t TemplateId = 0;
    Shared<QualityMilestone> Template;
    int32_t ExpiryDay = 0;
    int32_t Stock = 0;
};

}  // namespace vaylorn
