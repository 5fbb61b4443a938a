#pragma once

#include "content/entities/EntityLists.h"

namespace vaylorn {

class QualityMilestoneRequirement : public QualityRequirement {
public:
    ENTITY(QualityRequirement, RequirementText1, RequirementText2)

    /// Texts for an unmet and for a met requirement.
    std::optional<std::string> RequirementText1, RequirementText2;
};

/// Texts and requirements that belong to a quality and a number; bargains are made from them.
class QualityMilestone : public NamedEntity, public RequirementOwner<QualityMilestone> {
public:
    ENTITY_DECLARED

    Shared<vaylorn::Quality> Quality;
    /// Stock.
    int32_t Number1 = 0;
    /// Key.
    std::optional<std::string> Text1;
    std::optional<std::string> Text2;
    /// Threshold.
    std::optional<std::string> Text3;
    List<Shared<QualityMilestoneRequirement>> Requirements;
    Shared<ContentRoot> Root;

    /// `Text2` up to the end of its first sentence.
    std::optional<std::string> Text2Excerpt() const;

private:
    /// Holds the excerpt while it is shown; files store it, and what they say is dropped.
    std::optional<std::string> _shownExcerpt;
};

}  // namespace vaylorn
