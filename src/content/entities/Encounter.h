#pragma once

#include "content/entities/EntityLists.h"

namespace vaylorn {

class EncounterEffect : public QualityEffect {
public:
    ENTITY(QualityEffect)
};

class EncounterOutcomeEffectA : public QualityEffect {
public:
    ENTITY(QualityEffect, OutcomeFlag)

    bool OutcomeFlag = false;
};

class EncounterOutcomeEffectB : public QualityEffect {
public:
    ENTITY(QualityEffect, OutcomeFlag)

    bool OutcomeFlag = false;
};

class EncounterRequirement : public QualityRequirement {
public:
    ENTITY(QualityRequirement, OptionalNumber1, Number1)

    std::optional<int32_t> OptionalNumber1;
    /// State that the requirement shows.
    int32_t Number1 = 1;
};

class EncounterRequirementB : public QualityRequirement {
public:
    ENTITY(QualityRequirement, OptionalNumber1, Kind1, Flag1)

    std::optional<int32_t> OptionalNumber1;
    /// 2: the branch of the encounter asks for it.
    int32_t Kind1 = 2;
    bool Flag1 = false;
};

/// What a choice can lead into besides its outcomes; it may also set the requirements of the choice.
class Encounter : public IdentifiedEntity, public EffectOwner<Encounter>, public RequirementOwner<Encounter> {
public:
    ENTITY_DECLARED

    Encounter();

    std::optional<std::string> Text1, Text2, Text3, Text4, Text5, Text6, Text7, Text8, Text9, Text10;
    /// Labels for going on and for turning back.
    std::optional<std::string> Text11, Text12;
    int32_t Kind1 = 0;
    /// 1: its branch asks for `RequirementsB` in place of its own requirements.
    int32_t Kind2 = 2;
    int32_t Kind3 = 0, Kind4 = 0;
    bool Flag1 = false;
    int32_t Number1 = 0;
    std::optional<int32_t> OptionalNumber1;
    Shared<Quality> QualityLink1, QualityLink2;
    Shared<Storylet> StoryletLink;
    Shared<ContentRoot> Root;

    List<Shared<EncounterEffect>> Effects;
    List<Shared<EncounterOutcomeEffectA>> OutcomeEffectsA;
    List<Shared<EncounterOutcomeEffectB>> OutcomeEffectsB;
    List<Shared<EncounterRequirement>> Requirements;
    List<Shared<EncounterRequirementB>> RequirementsB;

    void AddOutcomeEffectA(const Shared<Quality>& quality, int32_t amount) const;
    bool RemoveOutcomeEffectsA(int32_t qualityId) const;
    Shared<EncounterOutcomeEffectA> FindOutcomeEffectA(const IdentifiedEntity& quality,
                                                       int32_t value = 1) const;
    /// As `CollectEffectResults`.
    RuleValue CollectOutcomeEffectAResults(IQualityState& holder) const {
        return EnumerableExtensions::CollectItemResults(OutcomeEffectsA, holder);
    }
};

}  // namespace vaylorn
