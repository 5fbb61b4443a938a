#pragma once

#include "content/entities/EntityLists.h"

namespace vaylorn {

/// A requirement without its entities, as files keep it.
struct RequirementBounds {
    int32_t QualityId = 0;
    std::optional<int32_t> LowerBound, UpperBound;

    bool operator==(const RequirementBounds&) const = default;
};

/// Requirements that belong to no entity.
class RequirementSet : public RequirementOwner<RequirementSet> {
public:
    using QualityLookup = std::function<Shared<Quality>(int32_t id)>;

    RequirementSet() = default;
    /// Leaves out, and logs, what is about a quality that the lookup does not know.
    RequirementSet(const List<RequirementBounds>& records, const QualityLookup& lookup);

    List<Shared<QualityRequirement>> Requirements = List<Shared<QualityRequirement>>::Empty();

    std::vector<RequirementBounds> ToBounds() const;
};

}  // namespace vaylorn
