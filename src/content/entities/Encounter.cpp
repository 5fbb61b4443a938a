#include "content/entities/Encounter.h"

#include "content/entities/ContentRoot.h"
#include "content/entities/Storylet.h"

namespace vaylorn {

DEFINE_FIELDS(Encounter, IdentifiedEntity, Text1, Text2, Kind1, Text3, Kind2, Kind3, Kind4, Text4, Text5,
              Text6, Text7, Text8, Text9, Text10, Flag1, QualityLink1, OptionalNumber1, StoryletLink,
              QualityLink2, Number1, Effects, OutcomeEffectsA, Requirements, RequirementsB, OutcomeEffectsB,
              Text11, Text12, Root)

Encounter::Encounter()
    : Text11("Go on"),
      Text12("Turn back"),
      Effects(List<Shared<EncounterEffect>>::Empty()),
      OutcomeEffectsA(List<Shared<EncounterOutcomeEffectA>>::Empty()),
      OutcomeEffectsB(List<Shared<EncounterOutcomeEffectB>>::Empty()),
      Requirements(List<Shared<EncounterRequirement>>::Empty()),
      RequirementsB(List<Shared<EncounterRequirementB>>::Empty()) {}

void Encounter::AddOutcomeEffectA(const Shared<Quality>& quality, int32_t amount) const {
    SetEffect(OutcomeEffectsA, QualityEffect(quality, amount));
}

bool Encounter::RemoveOutcomeEffectsA(int32_t qualityId) const {
    return RemoveMatching(OutcomeEffectsA, qualityId);
}

Shared<EncounterOutcomeEffectA> Encounter::FindOutcomeEffectA(const IdentifiedEntity& quality,
                                                              int32_t value) const {
    return FindMatching(OutcomeEffectsA, quality.Id, value);
}

}  // namespace vaylorn
