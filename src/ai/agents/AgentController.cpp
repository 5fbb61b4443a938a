#include "ai/agents/AgentController.h"

#include "ai/agents/AgentDebugLabel.h"
#include "ai/agents/AgentDistanceCuller.h"
#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/agents/DockingAnimatorDriver.h"
#include "ai/minds/PassionSelector.h"
#include "ai/minds/WrathProvocationManager.h"
#include "ai/navigation/AiLocationRegistry.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/ChargeAttackBehaviour.h"
#include "ai/weapons/CountdownTimer.h"
#include "chart/IGameConfiguration.h"
#include "engine/objects/World.h"
#include "engine/platform/Application.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/GameUtilities.h"
#include "presentation/ObjectTags.h"
#include "presentation/audio/GameSoundEvents.h"
#include "presentation/runtime/ReferencePoint.h"
#include "state/IGameState.h"
#include "world/RandomNamePicker.h"
#include "world/TickSource.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

namespace {

/// Degrees a second: a wreck doesn't whirl.
constexpr float largestSpinOfDead = 90;

}  // namespace

DEFINE_FIELDS(AgentController, AgentMovementBase, MaxHealth, HealthRegenPerMinute, RewardStorylet, RewardKind,
              Passions, Provocations, Tactics, AnimatorDriver, SoundEvents, NameLabel, NameKind,
              DormantPartBehaviour, DormantChild, DormancyBehaviour)

void AgentController::Awake() {
    AgentMovementBase::Awake();
    ClampSpeedWhileStrafing = true;
    OwnerTag = tags::Agent;
    Health = MaxHealth;
    _wrath = Object().GetOrAdd<WrathProvocationManager>();
}

void AgentController::Start() {
    if (Application::IsForDeveloper()) AgentDebugLabel::AddTo(*this);
    StartRoutine(StartUp());
}

/// Spread over some frames, because agents come in groups.
Routine AgentController::StartUp() {
    if (Tactics.empty()) Log::Error(Describe() + " has no Tactics, so it neither fights nor flees");
    _name = _names->DrawName(NameKind);
    Destination = GetTransform().WorldPosition();
    MountWeapon(true);
    MountWeapon(false);
    AgentMovementBase::Start();
    for (Ref<CountdownTimer>& ability : Abilities)
        ability = World::Get().Instantiate(ability, GetTransform());
    co_yield NextFrame();

    if (DeathAttachment) DeathAttachment = World::Get().Instantiate(DeathAttachment, GetTransform());
    co_yield NextFrame();

    Ref<AiNavigationGraph> place = _locations->FindLocationAt(GetTransform().WorldPosition().XY());
    if (!place) place = World::Get().FindFirst<AiNavigationGraph>();
    co_yield NextFrame();

    if (!place) co_return Log::Warning(Object().Path() + " has no waypoints to move among");
    SetNavigationGraph(place);
    _isStarted = true;
}

void AgentController::Update() {
    if (!_isStarted) return;
    UpdateDormancy();
    if (IsDormant) return;
    ShowName();
    if (!IsInitialised || IsDead || IsHeldBack()) return;
    ChargeAttackBehaviour& charge = GetChargeBehaviour();
    if (charge.IsActive()) return charge.Tick(Time::Delta());
    ShowNameLabel();
    if (AnimatorDriver) AnimatorDriver->HasTarget = bool(Target);
    if (SoundEvents) SoundEvents->SetTargetLocked(bool(Target));
    UpdateEngagement();
    if (Target) {
        Fight();
    } else {
        FollowPassion();
        Regenerate();
    }
    UpdatePresentation();
    SteerToTarget();
}

void AgentController::FixedUpdate() {
    if (!_isStarted || IsDormant) return;
    if (IsDead) ForwardInput = 0;
    if (!_isThrustSuppressed) ApplyThrust(true);
    if (IsDead)
        Body->AngularVelocity = std::clamp(Body->AngularVelocity, -largestSpinOfDead, largestSpinOfDead);
}

void AgentController::OnDestroy() {
    SetEngaged(false);
    LeavePlace();
    if (!_name.empty()) _names->ReturnName(NameKind, _name);
}

bool AgentController::IsHeldBack() const {
    const IGameState& state = GameState();
    return state.IsSceneTransitionActive || state.IsTitleActive || state.IsPaused ||
           state.IsSceneInputLocked || state.IsScreenTransitionRunning;
}

void AgentController::UpdateDormancy() {
    if (!ReferencePoint::Target) return;
    _playerDistanceSquared =
        SquaredDistance(GetTransform().WorldPosition().XY(), ReferencePoint::Position.XY());
    const float range = Configuration().WrathForgetDistance;
    const bool isFar = _playerDistanceSquared > range * range;
    if (isFar != IsDormant) SetDormant(isFar);
}

void AgentController::SetDormant(bool isDormant) {
    IsDormant = isDormant;
    if (NameLabel) NameLabel->OutOfRange = isDormant;
    if (DormantPartBehaviour) DormantPartBehaviour->SetEnabled(!isDormant);
    if (DormantChild) DormantChild->SetActive(!isDormant);
    if (isDormant) {
        ForwardInput = 0;
        SetEngaged(false);
        Body->Sleep();
        Body->Type = BodyType::Kinematic;
    } else if (!IsDead) {
        Body->Type = BodyType::Dynamic;
        Body->Wake();
    }
    if (DormancyBehaviour) DormancyBehaviour->SetEnabled(!isDormant && !IsDead);
}

void AgentController::ShowName() {
    if (std::exchange(_isNameShown, true) || NameKind == 0 || !NameLabel) return;
    NameLabel->SetLabels(_names->KindText(NameKind), _name);
}

void AgentController::ShowNameLabel() {
    if (!InAgentLayerZone || NameKind == 0 || std::exchange(_isNameLabelShown, true) || !NameLabel) return;
    NameLabel->ShowBriefly(_names->TryUseKind(NameKind));
}

bool AgentController::TargetsPlayer() const { return GameUtilities::HasTag(Target, tags::Player); }

void AgentController::UpdateEngagement() {
    const float range = Configuration().AgentEngageDistance;
    SetEngaged(TargetsPlayer() && _playerDistanceSquared < range * range);
}

void AgentController::SetEngaged(bool isEngaged) {
    if (std::exchange(_isEngaged, isEngaged) == isEngaged) return;
    ReactiveProperty<int32_t>& engagedAgents = _vessels->EngagedAgents();
    engagedAgents.Set(engagedAgents.Get() + (isEngaged ? 1 : -1));
}

void AgentController::SetTarget(const Ref<GameObject>& target) {
    if (GameState().IsSceneTransitionActive) return;
    Target = target;
    CurrentTactic = nullptr;
    if (!TargetsPlayer()) SetEngaged(false);
}

void AgentController::SetOwner(const Ref<AgentDistanceCuller>& owner) {
    _owner = owner;
    if (owner) Object().Tag = owner->Object().Tag;
}

WrathProvocationManager& AgentController::GetConfiguredCompanion() { return *_wrath; }

ChargeAttackBehaviour& AgentController::GetChargeBehaviour() {
    if (!_charge) {
        _charge = Object().GetOrAdd<ChargeAttackBehaviour>();
        _charge->Init(*this);
    }
    return *_charge;
}

Ref<GameObject> AgentController::NearestOtherAgent() const {
    Ref<GameObject> nearest;
    const Vec2F place = GetTransform().WorldPosition().XY();
    float best = std::numeric_limits<float>::max();
    for (const Ref<AgentMovementBase>& agent : _locations->GetAgents(NavigationGraph)) {
        if (!agent || agent == this) continue;
        const float distance = SquaredDistance(agent->GetTransform().WorldPosition().XY(), place);
        if (distance > best) continue;
        best = distance;
        nearest = agent->Object();
    }
    return nearest;
}

void AgentController::UpdatePresentation() {
    const IGameState& state = GameState();
    if (!IsInitialised || state.IsTitleActive || state.IsRegionLoading || state.IsPaused) return;
    const float thrust = ForwardInput / MaxSpeed;
    const float strafing = StrafeRight ? -1.0f : StrafeLeft ? 1.0f : 0.0f;
    const float lateral = UseLateralImpulse ? LateralInput / MaxSpeed : strafing;
    if (AnimatorDriver && _isThrustSuppressed) {
        AnimatorDriver->Configure(0, 0, 0);
    } else if (AnimatorDriver) {
        AnimatorDriver->Configure(TurnInput, thrust, lateral);
    }
    if (SoundEvents) SoundEvents->Configure(TurnInput, thrust, lateral, false);
}

AiMeasureContext AgentController::Situation(const Ref<GameObject>& target) const {
    AiMeasureContext context(Object(), target);
    context.HealthPercent = GetPercent();
    context.NearestOtherFinder = this;
    context.HomePosition = HomePosition;
    context.SightExclusionPoint = GetTransform().WorldPosition();
    return context;
}

const AiMeasureContext* AgentController::GetLastContext() const {
    return _lastContext ? &*_lastContext : nullptr;
}

}  // namespace vaylorn
