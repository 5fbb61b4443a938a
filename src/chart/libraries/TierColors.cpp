#include "chart/libraries/TierColors.h"

#include <set>

#include "engine/assets/AssetReader.h"

namespace vaylorn {

namespace {

constexpr Colour usualColour{1, 1, 1, 1};

}  // namespace

std::string TierColors::GetColorTag(int32_t tier) const {
    const auto entry = std::ranges::find(Entries, tier, &TierColour::Tier);
    return "<color=#" + (entry == Entries.end() ? usualColour : entry->Tint).ToHex() + ">";
}

void TierColors::Read(AssetReader& reader) {
    Asset::Read(reader);
    std::set<int32_t> tiers;
    for (const TierColour& entry : Entries) {
        if (!tiers.insert(entry.Tier).second)
            throw DataError("the tier " + std::to_string(entry.Tier) + " has two colours");
    }
}

}  // namespace vaylorn
