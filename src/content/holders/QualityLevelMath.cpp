#include "content/holders/QualityLevelMath.h"

#include <algorithm>

#include "content/entities/Quality.h"

namespace vaylorn {

namespace {

constexpr int64_t highestNumber = std::numeric_limits<int32_t>::max();

struct Band {
    int32_t HighestLevel;
    std::string_view Text;
};
constexpr Band bands[] = {{1, "a beginner"},
                          {3, "unsteady"},
                          {5, "passable"},
                          {7, "practised"},
                          {9, "capable"},
                          {11, "skilled"},
                          {13, "accomplished"},
                          {15, "expert"},
                          {17, "remarkable"},
                          {19, "outstanding"},
                          {24, "exceptional"},
                          {29, "legendary"},
                          {highestNumber, "beyond compare"}};

}  // namespace

int64_t QualityLevelMath::PointsForLevel(int64_t level, int64_t cap) {
    const int64_t last = std::min(level, cap);
    return (last + 1) * last / 2 + (level - last) * cap;
}

int64_t QualityLevelMath::PointsToNextLevel(const CharacterQuality& held) {
    return PointsBetweenLevels(held.Amount, int64_t{held.Amount} + 1, held.Quality->PointsCap) - held.Number1;
}

int64_t QualityLevelMath::PointsOfLevelBelow(const CharacterQuality& held) {
    return PointsBetweenLevels(int64_t{held.Amount} - 1, held.Amount, held.Quality->PointsCap) - held.Number1;
}

void QualityLevelMath::ApplyChangePoints(CharacterQuality& held, int32_t amount) {
    if (amount > 0) AddChangePoints(held, amount);
    if (amount < 0) RemoveChangePoints(held, -int64_t{amount});
}

void QualityLevelMath::AddChangePoints(CharacterQuality& held, int64_t amount) {
    const int64_t cap = held.Quality->PointsCap;
    const int64_t highest = held.Quality->MaxLevel.value_or(highestNumber);
    // Where levels cost nothing there is no end to them: the points only add up.
    while (cap > 0 && PointsToNextLevel(held) <= amount) {
        if (held.Amount >= highest) return;
        amount -= PointsToNextLevel(held);
        ++held.Amount;
        held.Number1 = 0;
        if (held.Amount >= cap) {
            // From here on all levels cost the same.
            const int64_t levels = std::min(amount / cap, highest - held.Amount);
            held.Amount += static_cast<int32_t>(levels);
            amount -= levels * cap;
        }
    }
    if (held.Amount >= highest) return;
    held.Number1 = static_cast<int32_t>(std::min(held.Number1 + amount, highestNumber));
}

void QualityLevelMath::RemoveChangePoints(CharacterQuality& held, int64_t amount) {
    if (amount <= held.Number1) {
        held.Number1 -= static_cast<int32_t>(amount);
        return;
    }
    amount -= held.Number1;
    held.Number1 = 0;
    const int64_t cap = held.Quality->PointsCap;
    if (cap > 0 && held.Amount > cap) {
        const int64_t levels = std::min((amount - 1) / cap, held.Amount - cap);
        held.Amount -= static_cast<int32_t>(levels);
        amount -= levels * cap;
    }
    for (int64_t cost = PointsOfLevelBelow(held); cost > 0; cost = PointsOfLevelBelow(held)) {
        --held.Amount;
        if (amount <= cost) {
            held.Number1 = static_cast<int32_t>(cost - amount);
            return;
        }
        amount -= cost;
    }
}

std::string_view QualityLevelMath::BandText(int32_t level) {
    if (level == 0) return "untried";
    return std::ranges::find_if(bands, [=](const Band& band) { return level <= band.HighestLevel; })->Text;
}

}  // namespace vaylorn
