#pragma once

namespace vaylorn {

/// How an actor on the water moves.
struct Handling {
    float MaxForwardInput = 0;
    /// A magnitude.
    float MaxReverseInput = 0;
    /// Sideways speed gained a second; also the limit of `LateralInput`.
    float LateralThrust = 0;
    float AngularThrust = 0;
    /// What is left of the turning force at full thrust, 0 to 1.
    float MinAngularThrustFactor = 0.5f;
    /// Currents change it.
    float MaxSpeed = 100;
    float Mass = 0;
    float Drag = 0;
    /// Multiplies the drag while there is hardly any thrust.
    float IdleDragFactor = 2;
    float AngularDrag = 0;
    /// How much of a speed above the limit is taken off in each step; 1 is all of it.
    float SpeedClampBlend = 1;

    // Strafing heats up the lateral thrusters: at 1 they lock, until they are cold.

    float LateralHeatRate = 1;
    float LateralCoolRate = 0.5f;
};

}  // namespace vaylorn
