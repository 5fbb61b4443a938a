#pragma once

#include "content/entities/EntityLists.h"

namespace vaylorn {

class Branch;
class Character;
class ContentGroup;
class ContentProfile;
class ContentRoot;
class Location;
class SessionStateModel;
class StoryContext;
class StoryletDeck;

class StoryletRequirement : public QualityRequirement {
public:
    ENTITY(QualityRequirement)
};

class StoryletEffect : public QualityEffect {
public:
    ENTITY(QualityEffect, OptionalNumber1)

    /// Kind of change to report, in place of the quality's own.
    std::optional<int32_t> OptionalNumber1;

    int32_t ChangeKind(int32_t level) const override {
        return OptionalNumber1 ? *OptionalNumber1 : QualityEffect::ChangeKind(level);
    }
};

/// A short episode whose branches are the player's choices, or the outcome of such a choice.
class Storylet : public NamedEntity, public EffectOwner<Storylet>, public RequirementOwner<Storylet> {
public:
    ENTITY_DECLARED

    Storylet();
    /// Stands for the storylet of that id until it is linked.
    explicit Storylet(int32_t id);

    List<Shared<Branch>> Branches;
    List<Shared<StoryletEffect>> Effects;
    List<Shared<StoryletRequirement>> Requirements;
    /// The choice that leads here; only storylets without one stand for themselves.
    Shared<Branch> SourceBranch;
    /// What follows when this one is completed.
    Shared<Storylet> StoryletLink;

    /// Image name.
    std::optional<std::string> Text1;
    std::optional<std::string> Text2;
    /// The text itself.
    std::optional<std::string> Text3;
    std::optional<std::string> Text4;
    /// One of the `SpecialActions`.
    std::optional<std::string> Text5;
    std::optional<std::string> Text6, Text7;
    /// Key.
    std::optional<std::string> Text8;

    /// The `Kind1` of one that opens without being chosen, and can't be walked out of.
    static constexpr int32_t OpensByItself = 10;
    /// The `Number2` of one that may begin in every context.
    static constexpr int32_t FreeOfContext = 10;

    /// The highest comes first in lists and draws.
    int32_t Number1 = 0;
    /// Its category: `FreeOfContext`, or one that only ranks it.
    int32_t Number2 = 0;
    int32_t Number3 = 0;
    /// Weight in draws.
    int32_t Number4 = 0;
    /// Raises two counters of the character.
    int32_t Number5 = 0;
    int32_t Number6 = 0, Number7 = 0;
    float Real1 = 0;
    bool Flag1 = false, Flag2 = false;
    /// Can be played and completed whatever it costs.
    bool Flag3 = false;
    /// The player may leave it.
    bool Flag4 = false;
    /// 10: free to play, and never listed, drawn past or left.
    int32_t Kind1 = 0;
    DateTime Stamp;
    std::optional<DateTime> OptionalStamp;

    Shared<ContentRoot> Root;
    Shared<ContentProfile> Profile;
    Shared<vaylorn::Character> Character;
    Shared<vaylorn::Location> Location;
    Shared<Quality> QualityLink;
    Shared<ContentGroup> Group1;
    /// Where the storylet takes the character: group, deck and context.
    Shared<ContentGroup> Group2;
    Shared<StoryletDeck> Deck;
    Shared<StoryContext> Context1;
    /// Where it may begin.
    Shared<StoryContext> Context2;

    bool IsTopLevel() const { return !SourceBranch; }
    /// The storylet that the chain of choices to this one began with.
    Shared<Storylet> TopStorylet() const;
    /// Opens by itself wherever the character is.
    bool IsSpecialKind() const { return TopStorylet()->Number2 == FreeOfContext; }
    /// Says nothing itself and only leads on.
    bool IsLinkOnly() const;
    /// A choice here can lose the ship, or she is lost once this has been read.
    bool CanLoseShip() const;
    bool HasNoBranches() const { return !Branches || Branches.IsEmpty(); }
    int32_t ProfileNumber() const;
    /// Its own root, or that of the storylet whose choice led here.
    Shared<ContentRoot> EffectiveRoot() const;
    bool MatchesKey(const std::optional<std::string>& text) const { return Text8 == text; }

    /// The text up to its first stop, with the quote closed.
    std::string FirstSentence() const { return FirstSentenceOf(Text3.value_or("")); }
    static std::string FirstSentenceOf(const std::string& text);
    std::string ShortText7(size_t length) const;

    std::vector<Shared<StoryletEffect>> EffectsOnRunningCharacter() const { return EffectsForHolder(1); }
    std::vector<Shared<StoryletEffect>> EffectsOnStoredCharacter() const { return EffectsForHolder(6); }

    // A storylet that stands for itself and can't be completed at will has no effects or places of its own:
    // these log an error and change nothing then.

    bool AddEffect(const Shared<Quality>& quality, int32_t amount);
    bool AddEffectWith(const auto&... values) { return CopyEffect(EffectWith(values...)); }
    bool CopyEffect(const QualityEffect& effect);
    bool SetGroup2(Shared<ContentGroup> group);
    bool SetDeck(Shared<StoryletDeck> deck);
    bool SetContext1(Shared<StoryContext> context);
    bool SetNumber5(int32_t number);
    bool SetNumber6(int32_t number);
    /// Null, with an error in the log, for an outcome: the choice that leads to it has the requirements.
    Shared<StoryletRequirement> SetRequirement(const Shared<Quality>& quality,
                                               std::optional<int32_t> lowerBound,
                                               std::optional<int32_t> upperBound);

    /// From here on the storylet offers choices, and what it did itself is gone.
    bool AddBranch(const Shared<Branch>& branch);
    /// With a choice that can be taken, it can't be completed at will.
    void RefreshAvailability();

    /// The special action that `Text5` names, and the two counters that `Number5` raises.
    RuleValue ApplySpecial(SessionStateModel& state) const;
    /// Takes the character to the storylet's deck, group and context.
    RuleValue ApplyContext(SessionStateModel& state) const;

private:
    bool CanHaveConsequences() const;
    std::vector<Shared<StoryletEffect>> EffectsForHolder(int32_t kind) const;
};

}  // namespace vaylorn
