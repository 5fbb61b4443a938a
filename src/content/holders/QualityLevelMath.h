#pragma once

#include <cstdint>
#include <string_view>

namespace vaylorn {

class CharacterQuality;

/// How change points make levels: rising to level L costs L points, but never more than the quality's
/// `PointsCap`.
class QualityLevelMath {
public:
    /// All points from level 0 on.
    static int64_t PointsForLevel(int64_t level, int64_t cap);
    static int64_t PointsBetweenLevels(int64_t from, int64_t to, int64_t cap) {
        return PointsForLevel(to, cap) - PointsForLevel(from, cap);
    }
    /// The points of a level and of the progress made in it.
    static int64_t PointsFromLevel(int64_t level, int64_t progress, int64_t cap) {
        return progress + PointsForLevel(level, cap);
    }
    /// What the held quality still lacks for the next level.
    static int64_t PointsToNextLevel(const CharacterQuality& held);
    /// What its own level cost, less the points gathered since.
    static int64_t PointsOfLevelBelow(const CharacterQuality& held);

    /// Gains end at the quality's `MaxLevel`, losses at level 0.
    static void ApplyChangePoints(CharacterQuality& held, int32_t amount);

    /// One of fourteen words for a level.
    static std::string_view BandText(int32_t level);

private:
    static void AddChangePoints(CharacterQuality& held, int64_t amount);
    static void RemoveChangePoints(CharacterQuality& held, int64_t amount);
};

}  // namespace vaylorn
