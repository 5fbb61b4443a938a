#include "content/entities/Storylet.h"

#include "content/entities/Branch.h"
#include "content/entities/Character.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Location.h"
#include "content/entities/Quality.h"
#include "content/entities/SpecialActions.h"
#include "content/entities/StoryContext.h"
#include "content/time/TimestampedValue.h"

namespace vaylorn {

DEFINE_FIELDS(Storylet, NamedEntity, Branches, SourceBranch, Effects, Requirements, Text1, Text2, Text3,
              Text4, Text5, Text6, Number1, OptionalStamp, Character, Real1, Flag1, Location, StoryletLink,
              Profile, Number2, Group1, Root, Flag2, Number3, Number4, Group2, Deck, Context1, Number5,
              Number6, QualityLink, Context2, Kind1, Text7, Text8, Stamp, Number7, Flag3, Flag4)

Storylet::Storylet()
    : Branches(List<Shared<Branch>>::Empty()),
      Effects(List<Shared<StoryletEffect>>::Empty()),
      Requirements(List<Shared<StoryletRequirement>>::Empty()),
      Text5(SpecialActions::None),
      Flag3(true),
      Stamp(TimestampedValue::Shared().GetValue()) {}

Storylet::Storylet(int32_t id) : Effects(List<Shared<StoryletEffect>>::Empty()) { Id = id; }

}  // namespace vaylorn
