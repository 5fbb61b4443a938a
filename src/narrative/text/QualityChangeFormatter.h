#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace vaylorn {

class IQualityState;
class Quality;
class QualityChangeEntry;
class QualityRequirement;

/// Composes the lines about changes and requirements. Their marks become markup in the text service, which is
/// the one to ask for them.
class QualityChangeFormatter {
public:
    /// "Your Nerve has risen to 4."
    static std::string ChangeText(const QualityChangeEntry& change, const Quality& quality);
    /// "3 points gathered, 2 more to reach 5".
    static std::string ProgressLine(const Quality& quality, int32_t level, int32_t points);
    /// How much of the way from one level to the next the points make.
    static double ProgressPercent(const Quality& quality, int32_t levelBefore, int32_t levelAfter,
                                  int64_t points);
    static std::string SignedAmount(int32_t amount);
    /// What is handed over, to whom or for what.
    static std::string ExchangeText(const Quality& quality, const Quality& counterpart, bool isGift,
                                    int32_t amount);

    /// What is needed and what the character has. `showPoints` says that the choice uses it up. Empty, with
    /// an error in the log, for a requirement without bounds.
    static std::string RequirementText(const QualityRequirement& requirement, int32_t level,
                                       const IQualityState& character, bool showPoints);
    /// The requirement's own words for a met or an unmet one.
    static std::optional<std::string> CustomRequirementText(const QualityRequirement& requirement,
                                                            bool isMet);
    /// How a status stands in an encounter.
    static std::string StatusStateWord(const QualityRequirement& requirement);
};

}  // namespace vaylorn
