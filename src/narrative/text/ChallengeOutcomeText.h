#pragma once

#include <cstdint>
#include <string>

namespace vaylorn {

class Quality;
class RequirementTermEntry;

/// What became of a challenge, and whether it was hard.
class ChallengeOutcomeText {
public:
    static std::string Describe(const RequirementTermEntry& outcome, const Quality& quality);
    /// What a challenge takes of another quality.
    static std::string LinkedAmountText(const Quality& quality, int32_t amount, bool isMet);
};

}  // namespace vaylorn
