#include "rules/entities/RequirementSet.h"

#include "engine/base/Log.h"

namespace vaylorn {

RequirementSet::RequirementSet(const List<RequirementBounds>& records, const QualityLookup& lookup) {
    if (!records) return;
    for (const RequirementBounds& record : records) {
        if (const Shared<Quality> quality = lookup(record.QualityId)) {
            SetRequirement(quality, record.LowerBound, record.UpperBound);
        } else {
            Log::Error("a requirement asks for the unknown quality " + std::to_string(record.QualityId));
        }
    }
}

std::vector<RequirementBounds> RequirementSet::ToBounds() const {
    std::vector<RequirementBounds> bounds;
    for (const auto& requirement : Requirements) {
        bounds.push_back({requirement->Quality->Id, requirement->LowerBound, requirement->UpperBound});
    }
    return bounds;
}

}  // namespace vaylorn
