#pragma once

#include "content/entities/QualityRecords.h"

namespace vaylorn {

class Branch;
class Character;
class ContentGroup;
class ContentProfile;
class ContentRoot;
class Location;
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
class Storylet : public NamedEntity {
public:
    ENTITY_DECLARED

    /// The special action of storylets that name none.
    static constexpr std::string_view NoSpecialAction = "None";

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
    /// Special action.
    std::optional<std::string> Text5;
    std::optional<std::string> Text6, Text7;
    /// Key.
    std::optional<std::string> Text8;

    /// The highest comes first in lists and draws.
    int32_t Number1 = 0;
    /// 10: may begin in every context.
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
};

}  // namespace vaylorn
