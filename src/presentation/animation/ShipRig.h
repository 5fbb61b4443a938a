#pragma once

namespace vaylorn {

/// What the animators of ships call their parameters. The player's ship and those of agents share the first
/// two, so that one graph can serve both.
struct ShipRig {
    // Numbers.
    static constexpr const char* Turn = "Turn";
    static constexpr const char* Thrust = "Thrust";
    static constexpr const char* Lateral = "Lateral";

    // Triggers that the player's vessel and the gates share.
    static constexpr const char* Arrive = "Arrive";
};

}  // namespace vaylorn
