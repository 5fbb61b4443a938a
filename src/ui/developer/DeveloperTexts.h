#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the developer menu says: texts/Developer.
class DeveloperTexts final : public Asset {
public:
    FIELDS(Asset, Labels, Stats, Level, Purse, QualityEntry, SpecialEntry, Region, NothingSelected,
           QualityButtons, AmountButtons)

    static const DeveloperTexts& Get() { return *Assets::Load<DeveloperTexts>("texts/Developer"); }

    /// Those that never change, by their place in the menu.
    std::map<std::string, std::string> Labels;
    /// Hull, fuel and supplies.
    std::string Stats;
    std::string Level;
    std::string Purse;
    /// Name and level.
    std::string QualityEntry;
    std::string SpecialEntry;
    std::string Region;
    std::string NothingSelected;
    /// Set, and set to the highest level.
    std::vector<std::string> QualityButtons;
    /// Set, add and subtract.
    std::vector<std::string> AmountButtons;
};

}  // namespace vaylorn
