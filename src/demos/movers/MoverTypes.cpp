#include "demos/movers/MoverTypes.h"

#include "demos/movers/Arena.h"
#include "demos/movers/Bodies.h"
#include "demos/movers/Walkers.h"

namespace vaylorn {

void RegisterMoverTypes() {
    RegisterComponent<AxisFacingAnimator>();
    RegisterComponent<BodyAnchor>();
    RegisterComponent<DebugFreeMover>();
    RegisterComponent<DriftingRock>();
    RegisterComponent<MouseDragBody2D>();
    RegisterComponent<PointPathSettings>();
    RegisterComponent<RandomTorque>();
    RegisterComponent<ShipBullet>();
    RegisterComponent<SineVelocityBody2D>();
    RegisterComponent<ThrusterShip>();
    RegisterComponent<TiltingVehicle2D>();
    RegisterComponent<TumblingBody>();
}

}  // namespace vaylorn
