#include "content/entities/StoryContext.h"

#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Market.h"
#include "content/time/TimestampedValue.h"

namespace vaylorn {

DEFINE_FIELDS(StoryContext, NamedEntity, Root, Key, Rules, Group, Deck, Flag, Market, Number1, Number2,
              Number3, Number4, Title)
DEFINE_FIELDS(StoryContextRule, NamedEntity, Effects, Requirements, Text, Key, Context, Stamp)

StoryContext::StoryContext() : Rules(List<Shared<StoryContextRule>>::Empty()) {}

StoryContextRule::StoryContextRule()
    : Effects(List<Shared<StoryContextRuleEffect>>::Empty()),
      Requirements(List<Shared<StoryContextRuleRequirement>>::Empty()),
      Stamp(TimestampedValue::Shared().GetValue()) {}

StoryContextRule::StoryContextRule(Shared<StoryContext> context) : StoryContextRule() {
    Context = std::move(context);
}

}  // namespace vaylorn
