#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

struct TierColour : Described {
    FIELDS(Described, Tier, Tint)
    int32_t Tier = 0;
    Colour Tint;
};

/// The colours of names by the tier of what they name.
class TierColors final : public Asset {
public:
    FIELDS(Asset, Entries)

    std::vector<TierColour> Entries;

    /// The opening tag of a text in the tier's colour; white for a tier without one.
    std::string GetColorTag(int32_t tier) const;
    /// Throws `DataError` when a tier is there twice.
    void Read(AssetReader& reader) override;
};

}  // namespace vaylorn
