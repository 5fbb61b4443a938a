#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the ship's screens say: texts/Ship.
class ShipTexts final : public Asset {
public:
    FIELDS(Asset, Sheet, Journal, Possessions, Passes, FirstPasses, OtherThings, Milestones, NoStories,
           NoPapers, Toggle, Use, Read, Tooltip, Close, NotHereTitle, NotHereText)

    static const ShipTexts& Get() { return *Assets::Load<ShipTexts>("texts/Ship"); }

    // Titles of the screens.
    std::string Sheet;
    std::string Journal;
    std::string Possessions;
    std::string Passes;

    /// Groups of passes that stand above the others.
    std::vector<std::string> FirstPasses;
    /// The heading of what has none.
    std::string OtherThings;
    std::string Milestones;
    // Instead of an empty list.
    std::string NoStories;
    std::string NoPapers;

    // Prompts.
    std::string Toggle;
    std::string Use;
    std::string Read;
    std::string Tooltip;
    std::string Close;

    /// Possessions change only in port.
    std::string NotHereTitle;
    std::string NotHereText;
};

}  // namespace vaylorn
