#include "ai/minds/Provocation.h"

#include "rules/session/SessionStateModel.h"

namespace vaylorn {

bool Provocation::AllConditionsMet(IQualityRepository& qualities, const SessionStateModel& character) const {
    if (Conditions.empty()) return true;
    std::vector<int32_t> held;
    for (const Shared<CharacterQuality>& entry : character.Qualities) held.push_back(entry->Quality->Id);
    return std::all_of(Conditions.begin(), Conditions.end(), [&](const QualityCondition& condition) {
        return condition.Evaluate(qualities, character, held);
    });
}

}  // namespace vaylorn
