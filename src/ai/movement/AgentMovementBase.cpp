#include "ai/movement/AgentMovementBase.h"

#include "ai/agents/IAgent.h"
#include "ai/minds/WrathProvocationManager.h"
#include "ai/navigation/AiNavigationGraph.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/CountdownTimer.h"
#include "chart/TagAssets.h"
#include "engine/base/Log.h"
#include "engine/objects/Prefab.h"
#include "engine/objects/World.h"
#include "presentation/ObjectTags.h"

namespace vaylorn {

namespace {

constexpr const char* gameScene = "Game";
/// Up to this much thrust, an actor slows down as if it had none.
constexpr float idleThrust = 0.2f;
/// Turns are clockwise, angles are not.
constexpr float torquePerTurn = -10;
/// From here on a fading force grows no more.
constexpr float nearestDistance = 1;

/// How a force field weighs on the speed limit, which isn't quite how it pushes.
Vec2F PullOf(const Effector& field, Vec2F position) {
    const auto* const point = dynamic_cast<const PointEffector*>(&field);
    if (!point) return field.ForceAt(position);
    const Vec2F way = position - point->GetTransform().WorldPosition().XY();
    const float distance = std::max(way.Length(), nearestDistance);
    const float fading = point->Mode == ForceMode::InverseLinear ? distance * distance * distance : 1;
    return way.Normalized() * (point->ForceMagnitude / fading);
}

bool IsProvoking(const Collider& zone) { return zone.Object().Tag == tags::Provoking; }

bool IsOnAgentLayer(const Collider& zone) { return zone.Object().Layer == Layers::IndexOf(tags::Agent); }

}  // namespace

DEFINE_FIELDS(AgentMovementBase, Component, Body, MaxForwardInput, MaxReverseInput, LateralThrust,
              AngularThrust, MinAngularThrustFactor, MaxSpeed, Mass, Drag, IdleDragFactor, AngularDrag,
              SpeedClampBlend, UseLateralImpulse, ClampSpeedWhileStrafing, AiSteered, LateralHeatRate,
              LateralCoolRate, Tags, PrimaryWeapon, SecondaryWeapon, Abilities, DeathAttachment)

void AgentMovementBase::Awake() {
    IsInitialised = true;
    if (!Body) Body = Get<RigidBody>();
}

void AgentMovementBase::Start() {
    IsDead = false;
    if (!Body) Body = Get<RigidBody>();
    if (!World::Get().FindScene(gameScene)) _gameState->IsStandaloneScene = true;
    IsInitialised = true;
    ApplyBodySettings();
    RefreshColliders();
}

void AgentMovementBase::SetInput(float turn, float forward) {
    TurnInput = std::abs(turn) < 1 ? 0.0f : turn < 0 ? -1.0f : 1.0f;
    ForwardInput = forward;
}

void AgentMovementBase::ApplyThrust(bool allowTurning) {
    const bool isAgent = IsAgentSteered();
    RigidBody& body = *Body;
    body.Drag = std::abs(ForwardInput) > idleThrust ? Drag : Drag * IdleDragFactor;

    const Vec2F velocity = body.Velocity;
    ForwardSpeed = Dot(velocity, GetTransform().Up());
    const float limit =
        std::max(MaxSpeed + GetEffectorInfluence(velocity.Normalized(), body.Position()), 0.0f);
    if ((isAgent ? ForwardSpeed : velocity.Length()) <= limit) body.AddLocalImpulse({0, ForwardInput});
    if (UseLateralImpulse) body.AddLocalImpulse({LateralInput, 0});

    if (allowTurning) Turn();
    Strafe(isAgent);
    UpdateLateralGauge(isAgent);
    ClampSpeed(isAgent, limit);
    LastVelocity = body.Velocity;
}

bool AgentMovementBase::IsAgentSteered() const { return AiSteered || dynamic_cast<const IAgent*>(this); }

void AgentMovementBase::Turn() {
    if (Approximately(TurnInput, 0)) {
        Body->AngularDrag = IdleAngularDragMultiplier * AngularDrag;
        return;
    }
    const float thrust = MaxSpeed > 0 ? ForwardInput / MaxSpeed : 0;
    const float factor = std::min(std::max(1 - thrust, GetMinAngularThrustFactor()), 1.0f);
    Body->AngularDrag = AngularDrag;
    Body->AddTorque(AngularThrust * TurnInput * factor * torquePerTurn);
}

void AgentMovementBase::Strafe(bool isAgent) {
    if (LateralLocked || UseLateralImpulse) {
        StrafeLeft = StrafeRight = false;
        return;
    }
    const float gain = LateralThrust * Time::FixedDelta();
    const float push =
        (StrafeRight ? gain * StrafeRightFactor : 0) - (StrafeLeft ? gain * StrafeLeftFactor : 0);
    const float angle = GetTransform().WorldAngle();
    if (isAgent) {
        Body->Velocity += Vec2F(push, 0).Rotated(angle);
        return;
    }
    if (StrafeLeft == StrafeRight) return;
    Vec2F velocity = Body->Velocity.Rotated(-angle);
    if (std::abs(velocity.X) >= MaxSpeed) return;
    velocity.X = std::clamp(velocity.X + push, -MaxSpeed, MaxSpeed);
    Body->Velocity = velocity.Rotated(angle);
}

void AgentMovementBase::UpdateLateralGauge(bool isAgent) {
    const bool isStrafing = StrafeLeft || StrafeRight;
    // Agents cool down whenever they don't strafe, the vessel only once its thrusters have locked.
    const bool isCooling = isAgent ? !isStrafing : LateralLocked;
    const auto reachEnd = [&] {
        if (isCooling ? LateralGauge > 0 : LateralGauge < 1) return false;
        LateralGauge = isCooling ? 0 : 1;
        LateralLocked = !isCooling;
        return true;
    };
    // An agent notices one step late.
    if (isAgent && reachEnd()) return;
    const float rate = isCooling ? -LateralCoolRate : isStrafing ? LateralHeatRate : 0;
    LateralGauge += rate * Time::FixedDelta();
    if (!isAgent) reachEnd();
}

void AgentMovementBase::ClampSpeed(bool isAgent, float limit) {
    const bool isStrafing = StrafeLeft || StrafeRight;
    const auto clampTo = [&](float speed) {
        Body->Velocity = Lerp(Body->Velocity, Body->Velocity.ClampedTo(speed), SpeedClampBlend);
    };
    if (isAgent && isStrafing && !ClampSpeedWhileStrafing) return;
    if (!isAgent && (isStrafing || ClampSpeedWhileStrafing)) clampTo(MaxSpeed);
    clampTo(limit);
}

float AgentMovementBase::GetEffectorInfluence(Vec3F moveDirection, Vec3F position) {
    const auto isOver = [&](const EffectorContact& contact) {
        return !contact.Collider || !contact.Effector ||
               std::none_of(OwnColliders.begin(), OwnColliders.end(), [&](const Ref<Collider>& own) {
                   return own && own->IsTouching(*contact.Collider);
               });
    };
    std::erase_if(EffectorContacts, isOver);

    float influence = 0;
    for (const EffectorContact& contact : EffectorContacts) {
        const Vec2F force = PullOf(*contact.Effector, position.XY());
        const float gain = Dot(moveDirection.XY().Normalized(), force) * _configuration->EffectorSpeedScale;
        influence += gain > 0 ? gain * _configuration->EffectorBoostScale : gain;
    }
    return influence;
}

void AgentMovementBase::ApplyBodySettings() {
    Body->Mass = Mass;
    Body->Drag = Drag;
    Body->AngularDrag = AngularDrag;
}

void AgentMovementBase::AddImpulse(Vec2F force) { (Body ? Body : Get<RigidBody>())->AddImpulse(force); }

void AgentMovementBase::TakeDamage(float, Vec2F impulse, const Ref<Component>&) { AddImpulse(impulse); }

void AgentMovementBase::OnTriggerEnter(Collider& other) {
    if (IsProvoking(other) && !_gameState->AreShipObjectsOff) {
        EnterProvokingZone(other);
        if (IsOnAgentLayer(other)) InAgentLayerZone = true;
    }
    if (other.IsUsedByEffector) EffectorContacts.push_back({other, other.Get<Effector>()});
}

void AgentMovementBase::EnterProvokingZone(const Collider& zone) {
    if (const auto own = Get<WrathProvocationManager>()) {
        own->ProvokeByContact(zone.GetInParents<AgentMovementBase>());
    } else if (const auto other = zone.GetInParents<WrathProvocationManager>()) {
        other->ProvokeByContactFrom(*this);
    }
}

void AgentMovementBase::OnTriggerExit(Collider& other) {
    if (other.IsUsedByEffector) {
        std::erase_if(EffectorContacts, [&](const auto& contact) { return contact.Collider == &other; });
    }
    if (IsProvoking(other) && IsOnAgentLayer(other)) InAgentLayerZone = false;
}

void AgentMovementBase::Fire(bool isPrimary) {
    if (IsDead || (isPrimary ? PrimaryBlocked : SecondaryBlocked)) return;
    if ((isPrimary ? PrimaryWeapon : SecondaryWeapon)->Busy) return;
    isPrimary ? FirePrimary() : FireSecondary();
}

void AgentMovementBase::FirePrimary() { PrimaryWeapon->Fire(OwnerTag, "", HeatSink, *this); }

void AgentMovementBase::FireSecondary() { SecondaryWeapon->Fire(OwnerTag, "", HeatSink, *this); }

void AgentMovementBase::SetNavigationGraph(const Ref<AiNavigationGraph>& graph) {
    LeaveNavigationGraph();
    graph->RegisterAgent(*this);
    NavigationGraph = graph;
}

void AgentMovementBase::LeaveNavigationGraph() {
    if (NavigationGraph) NavigationGraph->UnregisterAgent(*this);
}

Ref<AiNavNode> AgentMovementBase::FindCurrentNode() {
    return NavigationGraph->FindNodeInZone(GetTransform().WorldPosition().XY());
}

void AgentMovementBase::RefreshColliders() {
    OwnColliders = Object().GetAllInChildren<Collider>();
    std::erase_if(OwnColliders,
                  [](const auto& collider) { return collider->IsTrigger || !collider->IsEnabled(); });
}

float AgentMovementBase::AngleTo(const Transform& target) const {
    return AngleBetween(GetTransform().Up(), (target.WorldPosition() - GetTransform().WorldPosition()).XY());
}

float AgentMovementBase::SideOf(Vec3F direction) const {
    const float side = Dot(direction.XY(), GetTransform().Right());
    return side > 0 ? 1 : side < 0 ? -1 : 0;
}

void AgentMovementBase::Despawn() { Log::Info(Describe() + " can't leave its place"); }

}  // namespace vaylorn
