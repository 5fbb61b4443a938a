#pragma once

#include "chart/libraries/SerializedRecords.h"
#include "engine/objects/Component.h"

namespace vaylorn {

/// Base of what only some characters may use.
class RequirementHolder : public Component {
public:
    FIELDS(Component, Requirements)

    std::vector<SerializedQualityRequirement> Requirements;

    /// Changes the requirement on the quality, or adds one.
    void SetRequirement(const Quality& quality, std::optional<int32_t> minimum,
                        std::optional<int32_t> maximum);
    bool RemoveRequirement(const Quality& quality);
    bool HasRequirement(const Quality& quality) const;
    /// Those that name a quality.
    List<Shared<QualityRequirement>> GetRequirements() const;
    /// All requirements are met; nothing is said about owning it.
    bool CanBeUsedBy(const IQualityState& character) const;
};

}  // namespace vaylorn
