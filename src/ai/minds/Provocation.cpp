#include "ai/minds/Provocation.h"

namespace vaylorn {

bool Provocation::AllConditionsMet(IQualityRepository& qualities, const IQualityState& character) const {
    return std::all_of(Conditions.begin(), Conditions.end(), [&](const QualityCondition& condition) {
        return condition.Evaluate(qualities, character);
    });
}

}  // namespace vaylorn
