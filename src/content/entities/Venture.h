#pragma once

#include "content/entities/EntityLists.h"

namespace vaylorn {

class StoryContext;
class Venture;

class VentureEffect : public QualityEffect {
public:
    ENTITY(QualityEffect)
};

class VentureRequirement : public QualityRequirement {
public:
    ENTITY_DECLARED

    /// The venture whose `Requirements` hold this one.
    Shared<vaylorn::Venture> Venture;
    /// Texts for an unmet and for a met requirement.
    std::optional<std::string> Text1, Text2;
};

class VentureOptionEffect : public QualityEffect {
public:
    ENTITY(QualityEffect)
};

class VentureOptionRequirement : public QualityRequirement {
public:
    ENTITY(QualityRequirement)
};

/// One way to end a venture.
class VentureOption : public IdentifiedEntity,
                      public EffectOwner<VentureOption>,
                      public RequirementOwner<VentureOption> {
public:
    ENTITY_DECLARED

    /// The venture whose `Options` hold this one.
    Shared<vaylorn::Venture> Venture;
    std::optional<std::string> Title, Text2;
    List<Shared<VentureOptionEffect>> Effects;
    List<Shared<VentureOptionRequirement>> Requirements;
};

/// A delivery on offer: so much of a quality, to be brought to a story context.
class Venture : public NamedEntity, public EffectOwner<Venture>, public RequirementOwner<Venture> {
public:
    ENTITY_DECLARED

    Venture();

    /// Where it is delivered.
    Shared<StoryContext> Context;
    Shared<vaylorn::Quality> Quality;
    /// How much of it.
    int32_t Number = 0;
    /// Tag; description; price as a number.
    std::optional<std::string> Title, Text2, Text3;
    Shared<ContentRoot> Root;
    List<Shared<VentureEffect>> Effects;
    List<Shared<VentureRequirement>> Requirements;
    List<Shared<VentureOption>> Options;
};

}  // namespace vaylorn
