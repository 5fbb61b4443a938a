#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

struct LevelRecord : Described {
    FIELDS(Described, Level, Span, Threshold, InheritedExperience)
    int32_t Level = 0;
    /// Experience from this level to the next.
    int32_t Span = 0;
    /// Experience at which the level is reached.
    int32_t Threshold = 0;
    /// What a successor has at least when the captain before reached this level.
    int32_t InheritedExperience = 0;
};

/// The levels of a captain, lowest first.
class LevelProgression final : public Asset {
public:
    FIELDS(Asset, Levels)

    /// Never empty.
    std::vector<LevelRecord> Levels;

    void Read(AssetReader& reader) override;
};

}  // namespace vaylorn
