#include "rules/challenges/Challenges.h"

#include "content/entities/Quality.h"
#include "content/results/QualityChange.h"
#include "rules/challenges/DiceRoller.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

constexpr int32_t broad = 0;
constexpr int32_t narrow = 1;

}  // namespace

int32_t ChallengeOdds::Chance(std::optional<int32_t> target, int32_t level, int32_t scaler, int32_t kind) {
    if (!target) return 100;
    level = std::max(level, 0);
    int64_t chance = 100;
    if (kind == broad) {
        const float ratio = static_cast<float>(level) / static_cast<float>(std::max(*target, 1));
        chance = TruncateToInt(ratio * static_cast<float>(scaler));
    } else if (kind == narrow) {
        chance = std::max<int64_t>(10, (int64_t{level} - *target) * scaler + 50);
    }
    return static_cast<int32_t>(std::clamp<int64_t>(chance, 0, 100));
}

int32_t ChallengeOdds::ChanceForCharacter(const Quality& quality, const IQualityState& holder,
                                          std::optional<int32_t> target) {
    return Chance(target, holder.GetLevelByKey(quality.Id), quality.ChallengeScaler, quality.ChallengeKind);
}

bool ChallengeOdds::Roll(const Quality& quality, const IQualityState& holder, std::optional<int32_t> target) {
    return DiceRoller::Instance().Roll(100) <= ChanceForCharacter(quality, holder, target);
}

int32_t ChallengeOdds::DifficultyRating(std::optional<int32_t> target, int32_t level) {
    if (!target) return 10;
    return TruncateToInt(std::clamp(std::ceil((double{1} * level - *target + 10) * 0.5), 1.0, 10.0));
}

int32_t ChallengeOdds::NarrowChanceStep(std::optional<int32_t> target, int32_t level) {
    if (!target) return 100;
    return static_cast<int32_t>(std::clamp<int64_t>(int64_t{level} - *target + 5, 1, 100'000'000) * 10);
}

int32_t ChallengeGainRule::GainForChance(int32_t chance, bool succeeded) {
    const int32_t success = succeeded ? 1 : 0;
    if (chance < 0 || chance > 90) return 1;
    if (chance <= 10) return 2 * success + 4;
    if (chance <= 30) return 2 * success + 3;
    if (chance <= 40) return 2 * success + 2;
    if (chance <= 60) return 2 * success + 1;
    return success + 1;
}

void ChallengeGainRule::AddGainForChance(SessionStateModel& character, const QualityReference& challenge,
                                         std::optional<int32_t> target, bool succeeded, RuleValue& result) {
    const Shared<Quality>& quality = challenge.Quality;
    if (!quality->IsSkill() || character.FreePlay) return;
    const int32_t chance = ChallengeOdds::ChanceForCharacter(*quality, character, target);
    if (const auto change = character.ChangeQuality(quality, GainForChance(chance, succeeded)))
        result.AddItem(change);
}

}  // namespace vaylorn
