#include "content/entities/Branch.h"

#include "content/entities/Encounter.h"
#include "content/entities/Storylet.h"
#include "content/time/TimestampedValue.h"

namespace vaylorn {

DEFINE_FIELDS(Branch, NamedEntity, Outcome1, Outcome2, Outcome3, Chance1, Outcome4, Chance2, OwnerStorylet,
              Requirements, Text1, Text2, Text3, Stamp, Number1, IsDisabled, OptionalNumber1, Text4, Number2,
              Encounter, Number3)

Branch::Branch()
    : Requirements(List<Shared<BranchRequirement>>::Empty()), Stamp(TimestampedValue::Shared().GetValue()) {}

}  // namespace vaylorn
