#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// Titles of the instruments' tooltips, and what each tells.
struct GaugeTexts : Described {
    FIELDS(Described, Hull, HullText, Terror, TerrorText, Fuel, FuelText, Supplies, SuppliesText, Crew,
           CrewText, Hold, HoldText, Heat, HeatText)

    std::string Hull;
    std::string HullText;
    std::string Terror;
    std::string TerrorText;
    std::string Fuel;
    std::string FuelText;
    std::string Supplies;
    std::string SuppliesText;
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

/// What the HUD says: texts/Hud.
class HudTexts final : public Asset {
public:
    FIELDS(Asset, Gauges, Buttons, ButtonKey, OpenQuickMenu, OpenChart)

    static const HudTexts& Get();

    GaugeTexts Gauges;
    /// In the order of the bar.
    std::vector<ButtonText> Buttons;
    std::string ButtonKey;

    // Below the vessel, for the gamepad.
    std::string OpenQuickMenu;
    std::string OpenChart;
};

}  // namespace vaylorn
