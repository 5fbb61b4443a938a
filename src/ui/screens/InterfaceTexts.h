#pragma once

#include <map>

#include "engine/assets/Assets.h"

namespace vaylorn {

/// How the parts of an item's description are put; a "{}" stands for what the part tells.
struct DescriptionTexts : Described {
    FIELDS(Described, Break, Effects, Effect, CrewLimit, HullLimit, Load, Damage, Pause, Energy, Range,
           BoostHeading, Speed, Fuel, BoostSpeed, Met, Unmet, Requirement, Gain, Loss, Category)

    /// Between two parts.
    std::string Break;

    std::string Effects;
    /// The change, and what changes.
    std::string Effect;
    // What two qualities are called there.
    std::string CrewLimit;
    std::string HullLimit;

    std::string Load;

    // Weapons.
    std::string Damage;
    std::string Pause;
    std::string Energy;
    std::string Range;

    // Boosts.
    std::string BoostHeading;
    std::string Speed;
    std::string Fuel;
    std::string BoostSpeed;

    /// What is needed, and the level.
    std::string Requirement;
    std::string Category;

    // Starts of coloured texts, which all end with "</colour>".
    std::string Met;
    std::string Unmet;
    std::string Gain;
    std::string Loss;
};

/// What the interface says of its own: texts/Interface.
class InterfaceTexts final : public Asset {
public:
    FIELDS(Asset, Close, Accept, Descriptions)

    static const InterfaceTexts& Get();

    // Buttons of dialogs that name none.
    std::string Close;
    std::string Accept;

    DescriptionTexts Descriptions;
};

}  // namespace vaylorn
