#pragma once

namespace vaylorn {

class ContentGroup;
class Market;
class Quality;
class QualityMilestone;
class StoryContext;
class StoryContextRule;
class Storylet;
class StoryletDeck;
class Venture;

namespace content {

template <class... Entities>
struct EntityTypes {
    template <class T>
    static constexpr bool Contains = (std::is_same_v<T, Entities> || ...);
    template <class Action>
    static void ForEach(Action action) {
        (action.template operator()<Entities>(), ...);
    }
};

using ListedTypes = EntityTypes<Quality, StoryContext, StoryContextRule, ContentGroup, StoryletDeck, Market,
                                Storylet, Venture, QualityMilestone>;

}  // namespace content

/// The entities that have a list of their own; all others lie inside these.
template <class T>
concept ListedEntity = content::ListedTypes::Contains<T>;

/// Calls `action.operator()<T>()` for each of them.
template <class Action>
void ForEachContentList(Action action) {
    content::ListedTypes::ForEach(action);
}

}  // namespace vaylorn
