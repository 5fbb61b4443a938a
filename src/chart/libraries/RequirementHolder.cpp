#include "chart/libraries/RequirementHolder.h"

#include "content/entities/EnumerableExtensions.h"

namespace vaylorn {

namespace {

auto IsAbout(const Quality& quality) {
    return [id = quality.Id](const SerializedQualityRequirement& requirement) {
        return requirement.QualityId == id;
    };
}

}  // namespace

void RequirementHolder::SetRequirement(const Quality& quality, std::optional<int32_t> minimum,
                                       std::optional<int32_t> maximum) {
    const SerializedQualityRequirement requirement(quality.Id, minimum, maximum);
    const auto known = std::find_if(Requirements.begin(), Requirements.end(), IsAbout(quality));
    if (known == Requirements.end()) {
        Requirements.push_back(requirement);
    } else {
        *known = requirement;
    }
}

bool RequirementHolder::RemoveRequirement(const Quality& quality) {
    const auto known = std::find_if(Requirements.begin(), Requirements.end(), IsAbout(quality));
    if (known == Requirements.end()) return false;
    Requirements.erase(known);
    return true;
}

bool RequirementHolder::HasRequirement(const Quality& quality) const {
    return std::any_of(Requirements.begin(), Requirements.end(), IsAbout(quality));
}

List<Shared<QualityRequirement>> RequirementHolder::GetRequirements() const {
    const auto requirements = List<Shared<QualityRequirement>>::Empty();
    for (const SerializedQualityRequirement& requirement : Requirements) {
        if (requirement.QualityId != 0) requirements.Add(requirement.ToRuntime());
    }
    return requirements;
}

bool RequirementHolder::CanBeUsedBy(const IQualityState& character) const {
    return EnumerableExtensions::AllMatchOrEmpty(GetRequirements(), &character);
}

}  // namespace vaylorn
