#pragma once

#include <string>

#include "engine/base/Tracked.h"
#include "rules/session/Offers.h"

namespace vaylorn {

class IScreenPresenter;

/// What ports offer beside their markets: goods that somebody wants, and goods that somebody has to spare.
/// The offers are kept with the character, and named by the ids of the templates that they were drawn from.
class IProspectBargainService {
public:
    virtual ~IProspectBargainService() = default;

    /// At each start of the world.
    virtual void Initialize() = 0;
    /// The outfitting screen and the screen of prospects: both show what was taken on.
    virtual void SetListScreen(IScreenPresenter& screen) = 0;
    virtual void SetStoryletScreen(IScreenPresenter& screen) = 0;

    /// Lets old offers lapse and draws those of a port by its tags, which commas or semicolons part.
    virtual void VisitLocation(const std::string& tags) = 0;
    /// Draws nothing.
    virtual void SetLocationTags(const std::string& tags) = 0;
    /// Until the first offer of this port lapses; 0 when it has none.
    virtual int32_t DaysUntilRefresh() const = 0;

    /// Absent, with an error in the log, for what is not on offer.
    virtual Shared<Venture> GetProspectTemplate(int32_t id) const = 0;
    virtual int32_t GetProspectDemand(int32_t id) const = 0;
    /// No goods change hands here.
    virtual void ReduceProspectDemand(int32_t id, int32_t amount) = 0;
    /// Gives it up, with what the character got for taking it on.
    virtual void RemoveProspect(const Shared<Venture>& prospect) = 0;

    /// Those that are not sold out.
    virtual std::vector<Shared<QualityMilestone>> GetBargainsHere() const = 0;
    /// Absent, with an error in the log, for what is not on offer.
    virtual Shared<QualityMilestone> GetBargainTemplate(int32_t id) const = 0;
    virtual int32_t GetBargainStock(int32_t id) const = 0;
    /// Hands the goods over. The caller sees to the stock and to the payment.
    virtual void BuyBargain(int32_t id, int32_t amount) = 0;
};

}  // namespace vaylorn
