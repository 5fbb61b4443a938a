#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// Titles of the instruments' tooltips, and what each tells.
struct GaugeTexts : Described {
    FIELDS(Described, Hull, HullText, Terror, TerrorText, Fuel, FuelText, Supplies, SuppliesText, Consumption,
           Crew, CrewText, Hold, HoldText, Heat, HeatText)

    std::string Hull;
    std::string HullText;
    std::string Terror;
    std::string TerrorText;
    std::string Fuel;
    std::string FuelText;
    std::string Supplies;
    std::string SuppliesText;
    /// How many times as much as usual the crew needs.
    std::string Consumption;
    std::string Crew;
    std::string CrewText;
    std::string Hold;
    std::string HoldText;
    std::string Heat;
    std::string HeatText;
};

/// What a button opens, and the action that does the same.
struct ButtonText : Described {
    FIELDS(Described, Title, Action)

    std::string Title;
    int32_t Action = 0;
};

/// The captain's card.
struct CardTexts : Described {
    FIELDS(Described, Nobody, Level, Progress, Ahead, AtTop)

    /// In place of a name, while the captain has none.
    std::string Nobody;
    std::string Level;
    /// The level, and the experience towards the next one.
    std::string Progress;
    // How it goes on: what the next level takes and how many wait, or nothing more.
    std::string Ahead;
    std::string AtTop;
};

/// What the buttons do in the quick menu.
struct RadialTexts : Described {
    FIELDS(Described, Point, Open, Close, ShowHints, HideHints)

    std::string Point;
    std::string Open;
    std::string Close;
    std::string ShowHints;
    std::string HideHints;
};

/// What the HUD says: texts/Hud.
class HudTexts final : public Asset {
public:
    FIELDS(Asset, Gauges, NearestPlace, Buttons, ButtonKey, Card, Radial, OpenQuickMenu, OpenChart,
           EndOfHints)

    static const HudTexts& Get();

    GaugeTexts Gauges;
    std::string NearestPlace;
    /// In the order of the bar.
    std::vector<ButtonText> Buttons;
    std::string ButtonKey;
    CardTexts Card;
    RadialTexts Radial;

    // Below the vessel, for the gamepad.
    std::string OpenQuickMenu;
    std::string OpenChart;
    /// Follows the last hint of the quick menu's list.
    std::string EndOfHints;
};

}  // namespace vaylorn
