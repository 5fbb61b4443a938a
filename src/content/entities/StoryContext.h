#pragma once

#include "content/entities/EntityLists.h"

namespace vaylorn {

class Market;
class StoryContextRule;
class StoryletDeck;

/// A place of play with its surroundings, its deck of storylets and its market.
class StoryContext : public NamedEntity {
public:
    ENTITY_DECLARED

    StoryContext();

    std::optional<std::string> Key, Title;
    Shared<ContentRoot> Root;
    Shared<ContentGroup> Group;
    Shared<StoryletDeck> Deck;
    Shared<vaylorn::Market> Market;
    List<Shared<StoryContextRule>> Rules;
    bool Flag = false;
    int32_t Number1 = 0, Number2 = 0, Number3 = 0, Number4 = 0;

    bool MatchesKey(const std::optional<std::string>& text) const { return Key == text; }
    const std::optional<std::string>& NameText() const { return Name; }
    /// Contexts have no date.
    DateTime Date() const { return {}; }
};

class StoryContextRuleEffect : public QualityEffect {
public:
    ENTITY(QualityEffect)
};

class StoryContextRuleRequirement : public QualityRequirement {
public:
    ENTITY(QualityRequirement)
};

/// What holds in one story context: effects under requirements.
class StoryContextRule : public NamedEntity,
                         public EffectOwner<StoryContextRule>,
                         public RequirementOwner<StoryContextRule> {
public:
    ENTITY_DECLARED

    static constexpr int32_t KindCode = 1;

    StoryContextRule();
    explicit StoryContextRule(Shared<StoryContext> context);

    List<Shared<StoryContextRuleEffect>> Effects;
    List<Shared<StoryContextRuleRequirement>> Requirements;
    std::optional<std::string> Text, Key;
    /// The context whose `Rules` hold this one.
    Shared<StoryContext> Context;
    DateTime Stamp;

    bool MatchesKey(const std::optional<std::string>& text) const { return Key == text; }
    const std::optional<std::string>& NameText() const { return Name; }
    int32_t ContextId() const { return Context->Id; }
    Shared<ContentRoot> ContextRoot() const { return Context->Root; }
    size_t EffectCount() const { return Effects.Count(); }
    template <class Entity>
    bool IsSameKind(const Entity& other) const {
        return other.KindCode == KindCode;
    }

    bool LosesTimesInRecords() const override { return true; }
};

}  // namespace vaylorn
