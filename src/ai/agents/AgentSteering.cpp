#include "ai/agents/AgentController.h"
#include "engine/physics/Physics.h"
#include "presentation/GameUtilities.h"
#include "presentation/ObjectTags.h"

namespace vaylorn {

namespace {

// How an agent looks ahead: a circle that starts before its bow and goes the farther, the faster it is.
constexpr float feelerRadius = 40;
constexpr float feelerStart = 40;
constexpr float shortestFeeler = 100;
constexpr float feelerBySpeed = 500;

constexpr float turnThreshold = 0.2f;
constexpr float strafeDeadZone = 10;
/// The cosine of 60 degrees: what is farther off an axis doesn't lie along it.
constexpr float alongAxis = 0.5f;
constexpr float secondsBeforeReverse = 1;

/// Of a body that points that way; 0 is up.
float BodyAngle(float heading) { return heading - 90; }

}  // namespace

void AgentController::SteerToTarget() {
    Vec2F demand = (Destination - GetTransform().WorldPosition()).XY();
    const float heading = Heading == FaceDestination ? demand.Angle() : Heading;
    if (!_isOnFinalApproach) demand = demand.Normalized() * MaxSpeed;
    ForwardInput = std::clamp(AxisComponent(demand, Vec2F::Up), -MaxReverseInput, MaxForwardInput);
    TurnInput = Heading == KeepHeading ? 0 : TurnTowards(heading);
    LateralInput = std::clamp(AxisComponent(demand, Vec2F::Right), -LateralThrust, LateralThrust);
    StrafeRight = LateralInput > strafeDeadZone;
    StrafeLeft = LateralInput < -strafeDeadZone;
    _isThrustSuppressed = !Target && CurrentPassion && CurrentPassion->Locus == PassionLocus::Hold;
    if (!_isThrustSuppressed) AvoidObstacles();
}

float AgentController::TurnTowards(float heading) const {
    const float error = DeltaAngle(BodyAngle(heading), Body->Angle());
    // A body that already turns fast enough needs no more.
    if (std::abs(error - Body->AngularVelocity) <= turnThreshold) return 0;
    return error >= 0 ? 1.0f : -1.0f;
}

float AgentController::AxisComponent(Vec2F v, Vec2F localAxis) const {
    const float cosine = Dot(v.Normalized(), localAxis.Rotated(GetTransform().WorldAngle()));
    return std::abs(cosine) < alongAxis ? 0 : v.Length() * cosine;
}

void AgentController::AvoidObstacles() {
    const Vec2F up = GetTransform().Up();
    const Vec2F bow = Body->Position() + up * feelerStart;
    const float reach = Dot(Body->Velocity, up) / MaxSpeed * feelerBySpeed + shortestFeeler;
    CastHit zone;
    {
        const Physics::TriggerScope withTriggers(true);
        zone = Physics::CircleCast(bow, feelerRadius, up, reach, Physics::LayersNamed({tags::KeepOut}));
    }
    if (zone && zone.Distance <= 0) return LeaveZone(*zone.Collider);

    const CastHit obstacle = NearestObstacle(bow, reach, zone);
    _steering.IsActive = bool(obstacle);
    _steering.BlockedTime = obstacle ? _steering.BlockedTime + Time::Delta() : 0;
    if (obstacle) Evade(obstacle.Point);
}

CastHit AgentController::NearestObstacle(Vec2F bow, float reach, const CastHit& zone) const {
    const auto isInTheWay = [&](const CastHit& hit) {
        const GameObject& object = hit.Collider->Object();
        if (hit.Collider->AttachedBody() == Body) return false;
        return !_isAboutToRam || object.Tag != tags::Player;
    };
    const Physics::TriggerScope solidOnly(false);
    CastHit nearest = zone && isInTheWay(zone) ? zone : CastHit();
    const CastHit hit =
        Physics::CircleCast(bow, feelerRadius, GetTransform().Up(), reach, Physics::UsualLayers, isInTheWay);
    return !hit || (nearest && nearest.Distance < hit.Distance) ? nearest : hit;
}

void AgentController::LeaveZone(const Collider& zone) {
    const Vec2F away = GetTransform().WorldPosition().XY() - zone.Bounds().Center();
    Heading = away.Angle();
    TurnInput = DeltaAngle(BodyAngle(Heading), Body->Angle()) >= 0 ? 1.0f : -1.0f;
    const float ahead = Clamp01(Dot(away.Normalized(), GetTransform().Up()));
    ForwardInput = ahead * ahead * MaxForwardInput;
}

void AgentController::Evade(Vec2F obstacle) {
    const Vec2F offset = obstacle - GetTransform().WorldPosition().XY();
    if (Dot(offset.Normalized(), GetTransform().Up()) <= alongAxis) {
        ForwardInput = MaxForwardInput;
        TurnInput = 0;
        StrafeLeft = StrafeRight = false;
        return;
    }
    using State = AgentSteeringState;
    _steering.Closeness = Clamp01((State::Offset + offset.Length()) / State::Range);
    ForwardInput = Lerp(ForwardInput, -MaxReverseInput, _steering.BlockedTime - secondsBeforeReverse);
    const float spin = (1 - _steering.Closeness) * State::AngleScale;
    Body->AngularVelocity = Body->AngularVelocity > 0 ? spin : -spin;
    LateralInput = std::clamp(AxisComponent(offset, Vec2F::Left), -LateralThrust, LateralThrust);
    // To the side where the obstacle isn't, also when it lies nearly ahead: backing off alone, a boat would
    // come straight at it again.
    StrafeRight = Dot(offset, GetTransform().Right()) < 0;
    StrafeLeft = !StrafeRight;
}

}  // namespace vaylorn
