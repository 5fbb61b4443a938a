#pragma once

#include "content/entities/EntityLists.h"

namespace vaylorn {

class Encounter;
class ContentRoot;
class SessionStateModel;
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
class Branch : public NamedEntity, public RequirementOwner<Branch> {
public:
    ENTITY_DECLARED
    /// Which quality pays for a requirement on another.
    using QualityTable = std::unordered_map<Shared<Quality>, Shared<Quality>>;

    Branch();

    /// The storylet whose `Branches` hold this one.
    Shared<Storylet> OwnerStorylet;
    List<Shared<BranchRequirement>> Requirements;
    /// After a passed challenge comes the first, or the fourth by chance; otherwise the second, or the third
    /// by chance.
    Shared<Storylet> Outcome1, Outcome2, Outcome3, Outcome4;
    /// Chance in percent of the third outcome.
    int32_t Chance1 = 0;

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
    /// Nothing reads it: the fourth outcome goes by the odds of the challenge.
    int32_t Chance2 = 0;

    /// The encounter's requirements, if it sets them, or the branch's own.
    List<Shared<QualityRequirement>> EffectiveRequirements() const;
    /// Those that are there, in the order 2, 3, 1, 4.
    std::vector<Shared<Storylet>> AllOutcomes() const;
    Shared<ContentRoot> Root() const;
    bool HasEncounter() const { return Encounter != nullptr; }

    // Each storylet is the outcome of one branch, and each branch belongs to one storylet; otherwise these
    // log an error and change nothing.

    void SetOwnerStorylet(const Shared<Storylet>& storylet);
    void SetOutcome1(const Shared<Storylet>& storylet) { SetOutcome(Outcome1, storylet); }
    void SetOutcome2(const Shared<Storylet>& storylet) { SetOutcome(Outcome2, storylet); }
    void SetOutcome3(const Shared<Storylet>& storylet, int32_t chance);
    void SetOutcome4(const Shared<Storylet>& storylet, int32_t chance);
    Shared<BranchRequirement> AddRequirement(const Shared<Quality>& quality,
                                             std::optional<int32_t> lowerBound, std::optional<int32_t> target,
                                             std::optional<int32_t> upperBound);
    Shared<BranchRequirement> AddRequirementLike(const BranchRequirement& requirement);

    /// The character can take the choice now.
    bool PassesStateGate(const SessionStateModel* state) const;
    /// The choice is shown, even if it can't be taken.
    bool MeetsRequirements(const SessionStateModel& state) const;
    bool IsLockedChoice(const SessionStateModel& state) const;
    bool PassesRequirementTests(const SessionStateModel& state) const;

    /// Plays the choice: pays for it, rolls its challenges and goes on to the outcome. Without an outcome to
    /// go to, a failed result.
    RuleValue Choose(SessionStateModel& state, const QualityTable* table = nullptr);
    /// Rolls the challenges that lead to the first outcome.
    RuleValue ChallengeSummary(SessionStateModel& state) const;
    bool RollOutcome3() const;
    bool RollOutcome4(const SessionStateModel& state) const;

    /// Requirements on what lies in containers.
    std::vector<Shared<BranchRequirement>> KindTwoRequirements() const;

private:
    bool SetOutcome(Shared<Storylet>& outcome, const Shared<Storylet>& storylet);
    void ConsumeRequirements(SessionStateModel& state, const QualityTable* table, RuleValue& summary) const;
    int32_t ChallengeValue(const SessionStateModel& state) const;
};

}  // namespace vaylorn
