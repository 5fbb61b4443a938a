#pragma once

#include <concepts>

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

/// The entities that have a list of their own; all others lie inside these.
template <class T, class... Listed>
constexpr bool isOneOf = (std::same_as<T, Listed> || ...);
template <class T>
concept ListedEntity = isOneOf<T, Quality, StoryContext, StoryContextRule, ContentGroup, StoryletDeck, Market,
                               Storylet, Venture, QualityMilestone>;

}  // namespace vaylorn
