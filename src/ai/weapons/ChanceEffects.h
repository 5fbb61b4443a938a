#pragma once

#include "chart/libraries/SerializedRecords.h"

namespace vaylorn {

/// Effects on a character that happen together, by chance.
struct ChanceEffects : Described {
    FIELDS(Described, Chance, Effects)
    /// Percent.
    int32_t Chance = 0;
    std::vector<SerializedQualityEffect> Effects;
};

}  // namespace vaylorn
