#pragma once

#include <unordered_map>

#include "content/entities/EntityLists.h"

// Small pieces of content for tests.

namespace vaylorn {

inline Shared<Quality> MakeQuality(int32_t id, std::string name = "Quality") {
    const Shared<Quality> quality = MakeShared<Quality>();
    quality->Id = id;
    quality->Name = std::move(name);
    return quality;
}

inline Shared<CharacterQuality> Hold(const Character& character, const Shared<Quality>& quality,
                                     int32_t level, int32_t bonus = 0) {
    const Shared<CharacterQuality> held = NewForQuality<CharacterQuality>(quality);
    held->Amount = level;
    held->Bonus = bonus;
    character.Qualities.Add(held);
    return held;
}

}  // namespace vaylorn
