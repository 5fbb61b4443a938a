#pragma once

namespace vaylorn {

/// What the animators of ships call their parameters. The player's ship and those of agents share the first
/// two, so that one graph can serve both.
struct ShipRig {
    // Numbers from -1 to 1.
    static constexpr const char* Turn = "Turn";
    static constexpr const char* Thrust = "Thrust";

    // The player's ship.
    static constexpr const char* Lateral = "Lateral";
    static constexpr const char* Engaged = "Engaged";
    static constexpr const char* Overheat = "Overheat";
    static constexpr const char* Cool = "Cool";
    /// A gate takes the ship in; gates have this trigger too.
    static constexpr const char* Travel = "Travel";
    static constexpr const char* Travelled = "Travelled";

    // The heat gauge of the player's ship.
    static constexpr const char* Gauge = "Gauge";
    static constexpr const char* Charging = "Charging";
    static constexpr const char* WindingDown = "WindingDown";
    static constexpr const char* Engage = "Engage";
    static constexpr const char* Disengage = "Disengage";

    // Agents.
    static constexpr const char* Moving = "Moving";
    static constexpr const char* HasTarget = "HasTarget";
    static constexpr const char* Damage = "Damage";
    static constexpr const char* Special = "Special";
    static constexpr const char* Hit = "Hit";
    static constexpr const char* Die = "Die";
    static constexpr const char* AttackPrimary = "AttackPrimary";
    static constexpr const char* AttackSecondary = "AttackSecondary";
};

}  // namespace vaylorn
