#pragma once

#include "content/entities/QualityRecords.h"

namespace vaylorn {

class Encounter;
class Storylet;

/// What a choice asks for; with a target it is a challenge.
class BranchRequirement : public QualityRequirement {
public:
    ENTITY(QualityRequirement, OptionalNumber1, Text1, Flag1, Text2, Text3, Flag2)

    /// Target of the challenge, and the expression that takes its place while it gives a value.
    std::optional<int32_t> OptionalNumber1;
    std::optional<std::string> Text1;
    /// Texts for an unmet and for a met requirement.
    std::optional<std::string> Text2, Text3;
    /// Counts as met even if it is not.
    bool Flag1 = false;
    /// The choice uses the quality up.
    bool Flag2 = false;

    std::optional<int32_t> ResolveTarget(const IQualityState* state) const;
    bool TargetFlag() const { return Flag1; }
};

/// One choice of a storylet.
class Branch : public NamedEntity {
public:
    ENTITY_DECLARED

    Branch();

    /// The storylet whose `Branches` hold this one.
    Shared<Storylet> OwnerStorylet;
    List<Shared<BranchRequirement>> Requirements;
    /// After a passed challenge comes the first, or the fourth by chance; otherwise the second, or the third
    /// by chance.
    Shared<Storylet> Outcome1, Outcome2, Outcome3, Outcome4;
    /// Chances in percent of the third and of the fourth outcome.
    int32_t Chance1 = 0, Chance2 = 0;

    /// Image name.
    std::optional<std::string> Text1;
    /// Description.
    std::optional<std::string> Text2;
    std::optional<std::string> Text3;
    /// Label.
    std::optional<std::string> Text4;
    bool IsDisabled = false;
    int32_t Number1 = 0;
    /// Place among the choices.
    int32_t Number2 = 0;
    /// Cost in action points.
    int32_t Number3 = 0;
    std::optional<int32_t> OptionalNumber1;
    DateTime Stamp;
    Shared<vaylorn::Encounter> Encounter;
};

}  // namespace vaylorn
