#include "content/entities/ContentRoot.h"

#include "content/entities/Character.h"
#include "content/entities/StoryContext.h"
#include "content/time/TimestampedValue.h"

namespace vaylorn {

DEFINE_FIELDS(ContentRoot, IdentifiedEntity, Flag1, Flag2, Text1, Text2, Text3, Text4, Text5, Text6, Text7,
              Text8, Number1, Context1, Flag3, Flag4, Flag5, Text9, Text10, Text11, Text12, Text13, Text14,
              Text15, Text16, Text17, Text18, Text19, Text20, Context2, Character, Flag6, Flag7, Text21,
              Text22, Text23, Stamp, Text24, Kind1, Kind2)

ContentRoot::ContentRoot() : Stamp(TimestampedValue::Shared().GetValue()) {}

}  // namespace vaylorn
