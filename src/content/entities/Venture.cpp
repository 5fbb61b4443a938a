#include "content/entities/Venture.h"

#include "content/entities/ContentRoot.h"
#include "content/entities/StoryContext.h"

namespace vaylorn {

DEFINE_FIELDS(VentureRequirement, QualityRequirement, Venture, Text1, Text2)
DEFINE_FIELDS(VentureOption, IdentifiedEntity, Venture, Title, Text2, Effects, Requirements)
DEFINE_FIELDS(Venture, NamedEntity, Root, Title, Text2, Context, Quality, Number, Text3, Effects,
              Requirements, Options)

Venture::Venture() : Options(List<Shared<VentureOption>>::Empty()) {}

}  // namespace vaylorn
