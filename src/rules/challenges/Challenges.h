#pragma once

#include <cstdint>
#include <optional>

namespace vaylorn {

class IQualityState;
class Quality;
class QualityReference;
class RuleValue;
class SessionStateModel;

/// How likely a challenge is passed, in percent. What equipment adds does not count.
class ChallengeOdds {
public:
    /// Certain without a target.
    static int32_t ChanceForCharacter(const Quality& quality, const IQualityState& holder,
                                      std::optional<int32_t> target);
    static bool Roll(const Quality& quality, const IQualityState& holder, std::optional<int32_t> target);
    static int32_t Chance(std::optional<int32_t> target, int32_t level, int32_t scaler, int32_t kind);
    /// From 1, hopeless, to 10.
    static int32_t DifficultyRating(std::optional<int32_t> target, int32_t level);
    static int32_t NarrowChanceStep(std::optional<int32_t> target, int32_t level);
};

/// What is learned from a challenge: more when it was hard, and when it was passed.
class ChallengeGainRule {
public:
    static int32_t GainForChance(int32_t chance, bool succeeded);
    static void AddGainForChance(SessionStateModel& character, const QualityReference& challenge,
                                 std::optional<int32_t> target, bool succeeded, RuleValue& result);
};

}  // namespace vaylorn
