#include "content/entities/EntityLists.h"

namespace vaylorn {

void Quality::EvaluateMaxLevel(const IQualityState& state) {
    MaxLevel = NarrativeRuleEvaluator::Resolve(&state, Text7, MaxLevel, this);
}

size_t Quality::EntryCount() const { return Possessions ? Possessions.Count() : 0; }

CharacterQuality& Quality::EntryAt(size_t index) const { return *Possessions[index]; }

Shared<CharacterQuality> Quality::AddEntry(const Shared<Quality>& quality) {
    Possessions.Add(NewForQuality<QualityNestedPossession>(quality));
    return Possessions[Possessions.Count() - 1];
}

}  // namespace vaylorn
