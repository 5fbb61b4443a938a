#include "content/entities/ContentGroup.h"

#include "content/entities/ContentRoot.h"
#include "content/entities/Quality.h"

namespace vaylorn {

DEFINE_FIELDS(ContentGroup, NamedEntity, Text1, Text2, Root, Flag1, Text3, Flag2, Flag3, Number1, Number2,
              QualityLink, Flag4, Flag5)
DEFINE_FIELDS(ContentProfile, IdentifiedEntity, Root, Text1, Text2, Number1, Text3, Number2, Number3, Number4)
DEFINE_FIELDS(StoryletDeck, IdentifiedEntity, Text1, Text2, Text3, Number1, Number2, Root)

}  // namespace vaylorn
