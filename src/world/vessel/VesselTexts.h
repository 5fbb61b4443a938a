#pragma once

#include "presentation/GameUtilities.h"

namespace vaylorn {

/// What is said on board: texts/Vessel.
class VesselTexts final : public Asset {
public:
    FIELDS(Asset, OverdriveLocked, OverdriveUnavailable, OverdriveSmothered, OverdriveNeedsFuel, EdgeWarnings,
           FarEdgeWarnings, UnusableTitle, Unusable, TakeThemOff, KeepThem, Notices)

    static const VesselTexts& Get() { return *Assets::Load<VesselTexts>("texts/Vessel"); }

    // Why overdrive doesn't charge.
    std::string OverdriveLocked;
    std::string OverdriveUnavailable;
    std::string OverdriveSmothered;
    std::string OverdriveNeedsFuel;

    /// Where the charts end.
    std::vector<std::string> EdgeWarnings;
    std::vector<std::string> FarEdgeWarnings;

    // About things in slots that the captain can't use; "{0}" stands for their names.
    std::string UnusableTitle;
    std::string Unusable;
    std::string TakeThemOff;
    std::string KeepThem;

    /// Remarks on how things change, by the qualities that they are about.
    std::vector<MessageEntry> Notices;
};

}  // namespace vaylorn
