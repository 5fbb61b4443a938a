#include "chart/IGameConfiguration.h"
#include "engine/input/Actions.h"
#include "engine/input/Controls.h"
#include "engine/objects/World.h"
#include "engine/ui/events/PressRules.h"
#include "engine/ui/events/UiSelection.h"
#include "presentation/ObjectTags.h"
#include "presentation/audio/AudioSourceUtilities.h"
#include "presentation/audio/GameSoundEvents.h"
#include "presentation/audio/SoundSettings.h"
#include "presentation/effects/SoundAndParticlesTrigger.h"
#include "state/Gate.h"
#include "world/vessel/AnimatorStateSetter.h"
#include "world/vessel/DestroyHelper.h"
#include "world/vessel/PlayerVesselSystems.h"
#include "world/vessel/QualityGainPopup.h"

namespace vaylorn {

namespace {

/// How far an axis must be pushed to steer.
constexpr float steeringThreshold = 0.35f;
constexpr float restingThrust = 0.1f;
/// From here on the lateral thrusters cut out.
constexpr float lateralHeatLimit = 99;
/// So far below it they go on by themselves: more than a trembling.
constexpr float lateralHeatReserve = 10;
constexpr float mostSteeringHeat = 100;
constexpr float refusalPause = 0.5f;
/// Parts of the greatest speed up to which the vessel is slow, and cruises.
constexpr float slowSpeed = 0.2f, cruisingSpeed = 0.85f;

/// What holds the vessel.
const Gate sailingGate = {&IGameState::IsTitleActive, &IGameState::IsRegionLoading, &IGameState::IsPaused,
                          &IGameState::IsVesselObjectAttached};
/// What the player sees in place of the world, such as the picture on the way through a gate.
const Gate viewGate = {&IGameState::IsScreenOpen, &IGameState::IsBannerShown, &IGameState::IsTitleActive,
                       &IGameState::IsRegionLoading, &IGameState::IsPaused};
const Gate shipObjectsGate = {
    &IGameState::IsBannerShown,           &IGameState::IsChartOpen,
    &IGameState::IsDeveloperMenuOpen,     &IGameState::IsScreenOpen,
    &IGameState::IsExchangePending,       &IGameState::IsScreenTransitionRunning,
    &IGameState::IsSceneInputLocked,      &IGameState::IsStoryFadingOut,
    &IGameState::IsVesselObjectAttached,  &IGameState::IsRegionLoading,
    &IGameState::IsSceneTransitionActive,
};

bool IsLateral(const InputActionEvent& event) {
    return event.Action == ActionId::LateralLeft || event.Action == ActionId::LateralRight;
}

bool IsTrigger(const InputActionEvent& event) {
    return event.Action == ActionId::PrimaryWeapon || event.Action == ActionId::SecondaryWeapon;
}

}  // namespace

DEFINE_FIELDS(PlayerVesselSystems, AgentMovementBase, ModelParent, ShipEffect, FeedbackPrefab,
              BackgroundRenderer, BackgroundScale, LateralPuffFuelCost, LateralPuffCooldown,
              OverdriveHoldTime, OverdriveUsesForwardThrust, ShakeAmplitude, ShakeDuration, OverdriveCooldown,
              CooldownSoundEnabled, RefusalSound, ChargeUpSource, ChargeDownSource, OverdriveLoopSource,
              EngageSound, DisengageSource, WindDownSource, ChargeFadeTime, ChargeMaxVolume)

void PlayerVesselSystems::ApplyBlueprint(DestroyHelper& part) {
    static_cast<Handling&>(*this) = part;
    ApplyBodySettings();
    part.GetTransform().SetParent(*ModelParent);
    _rig = part.Rig;
    _sounds = part.Sounds;
    _shipObjects = part.ShipObjects;
    ShowShipObjects();
    _services->Characters.RecomputeCargoLoad();
    RefreshColliders();
}

void PlayerVesselSystems::Initialise(Vec3F position) {
    ListenToPlayer();
    ListenToCharacter();
    GetTransform().SetWorldPosition(position);
    Object().SetActive(true);
    OwnerTag = tags::Player;
    for (const Ref<AudioSource>& source :
         {ChargeUpSource, ChargeDownSource, OverdriveLoopSource, DisengageSource, WindDownSource}) {
        if (source) AudioSourceUtilities::EnsureDefaultMixerGroup(*source);
    }
    HeatSink = &_services->Ticker;
    SetBackgroundMaterial(CurrentRegion());
    GameState().IsOverdriveMode = false;
    _lastDisengageTime = -OverdriveCooldown;
    _lastHullLevel = LevelOf(_services->Known.Hull());
    RebuildMounts();
    _services->Characters.ReapplySpecialSlot(&_services->Instruments);
    RefreshEngineMode();
    _subscriptions.Add(GameState().IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Teardown();
    }));
}

void PlayerVesselSystems::Teardown() {
    _subscriptions.Dispose();
    if (!IsAlive()) return;
    Log::Info("the vessel leaves the world");
    World::Get().Destroy(Object());
}

void PlayerVesselSystems::OnDisable() {
    ResetTerrorLayers();
    _screenWait.Stop();
}

void PlayerVesselSystems::ResetTerrorLayers() {
    _services->Sounds.SetEerieAmbience(false);
    _services->Sounds.SetCalmAmbience(false);
}

int32_t PlayerVesselSystems::LevelOf(const Shared<Quality>& quality) const {
    const auto character = Character();
    return character ? character->GetEffectiveLevel(quality) : 0;
}

int32_t PlayerVesselSystems::HullPercent() const {
    const int32_t most = LevelOf(_services->Known.MostHull());
    return most > 0 ? LevelOf(_services->Known.Hull()) * 100 / most : 0;
}

void PlayerVesselSystems::SetTerrorState(int32_t zoneKind, float strength, bool isLeaving) {
    constexpr int32_t usual = 1;
    constexpr int32_t states[] = {usual, -1, 0, 2};
    if (zoneKind > 0 && zoneKind < std::ssize(states)) {
        _terrorState = isLeaving || strength <= 0 ? usual : states[zoneKind];
    }
    _services->Tutorials.SetZoneKind(isLeaving ? 0 : zoneKind);
}

// What the player does.

void PlayerVesselSystems::ListenToPlayer() {
    IInputDeviceService& input = _services->Input;
    _subscriptions.Add(input.InputEvents().Subscribe([this](const auto& event) { OnAxisInput(event); }));
    _subscriptions.Add(
        input.ReleaseEvents().Subscribe([this](const auto& event) { OnActionReleased(event); }));
    _subscriptions.Add(input.PressEvents().Subscribe([this](const auto& event) { OnActionPressed(event); }));
    _subscriptions.Add(input.HeldEvents().Where(IsTrigger).Subscribe([this] { PollAutoFire(); }));
    _subscriptions.Add(input.HeldEvents().Where(IsLateral).Subscribe([this](const auto& event) {
        if (!PressRules::IsClickOnControl(event.Action))
            HoldLateral(event.Action == ActionId::LateralLeft, false);
    }));
}

bool PlayerVesselSystems::SeesWorld() const {
    return viewGate.IsOpen(GameState()) && PressRules::Get().IsWorldInView();
}

bool PlayerVesselSystems::TakesSteering() const {
    const auto character = Character();
    if (!character || character->FuelFraction == 0) return false;
    if (character->Heat() > mostSteeringHeat || !SeesWorld() || GameState().IsVesselObjectAttached)
        return false;
    return !GameState().IsUsingGamepad || !UiSelection::GetSelected();
}

void PlayerVesselSystems::OnAxisInput(const InputActionEvent& event) {
    if (IsTrigger(event) && !GameState().IsScreenOpen) RearmTriggers();
    if (!TakesSteering() || PressRules::IsClickOnControl(event.Action)) return;
    switch (event.Action) {
        case ActionId::CruiseControl:
            if (IsFree()) HoldCruiseControl(event.Value);
            break;
        case ActionId::Thrust:
            SteerThrust(event.Value);
            break;
        case ActionId::Turn:
            SteerTurn(event.Value);
            break;
        default:
            break;
    }
}

void PlayerVesselSystems::SteerThrust(float value) {
    if (_engineMode == EngineMode::Overdrive) {
        if (value < -steeringThreshold) WindDownOverdrive();
        return;
    }
    if (std::abs(value) < steeringThreshold) {
        if (!_isCruising) ForwardInput = 0;
        return;
    }
    if (!_isThrustHeard && (GameState().IsUsingGamepad || Actions::RawValue(ActionId::Thrust) == 0)) {
        return;
    }
    if (std::abs(value) == steeringThreshold || (_isCruising && _isFirstPush && value > 0)) return;
    ForwardInput = value > 0 ? MaxForwardInput : -MaxReverseInput;
    _isCruising = false;
}

void PlayerVesselSystems::SteerTurn(float value) {
    if (std::abs(value) < steeringThreshold) TurnInput = 0;
    if (std::abs(value) > steeringThreshold) TurnInput = value > 0 ? 1 : -1;
}

void PlayerVesselSystems::ReleaseIdleControls() {
    const auto isAtRest = [this](int32_t action) {
        return std::abs(_services->Input.GetAction(action).Value) < steeringThreshold;
    };
    if (TurnInput != 0 && isAtRest(ActionId::Turn)) TurnInput = 0;
    // What a key makes of it rises slowly.
    if (isAtRest(ActionId::Thrust) && std::abs(Actions::RawValue(ActionId::Thrust)) < steeringThreshold)
        _isFirstPush = false;
    if (ForwardInput == 0 || _isCruising || _engineMode == EngineMode::Overdrive) return;
    if (isAtRest(ActionId::Thrust)) ForwardInput = 0;
}

void PlayerVesselSystems::OnActionPressed(const InputActionEvent& event) {
    // The guns ask for more buttons than the left one.
    if (!IsTrigger(event) && PressRules::IsClickOnControl(event.Action)) return;
    switch (event.Action) {
        case ActionId::PrimaryWeapon:
            return PullTrigger(true);
        case ActionId::SecondaryWeapon:
            return PullTrigger(false);
        case ActionId::LateralLeft:
            return HoldLateral(true, true);
        case ActionId::LateralRight:
            return HoldLateral(false, true);
        case ActionId::CruiseControl:
            // On a gamepad the same button chooses. The same press may have cast her off, if the dock heard
            // of it first.
            if (CanCruise() && !IsChoosing() && _freedFrame != Time::Frame() &&
                PressRules::Get().ClaimForShip(event.Action)) {
                _cruisePressTime = Time::Now();
            }
            if (_engineMode == EngineMode::Overdrive) _isWindDownRequested = true;
            return;
        case ActionId::Interact:
            if (SeesWorld() && PressRules::Get().ClaimForShip(event.Action)) Interact();
            return;
        case ActionId::ShipObjects:
            return ToggleShipObjects();
        case ActionId::Horn:
            if (_sounds && SeesWorld()) _sounds->StartHorn();
            return;
        default:
            return;
    }
}

void PlayerVesselSystems::OnActionReleased(const InputActionEvent& event) {
    // The quick menu closes only after what was held is let go. While a screen stays open this is forgotten.
    _isReleaseSeen = true;
    switch (event.Action) {
        case ActionId::PrimaryWeapon:
            PrimaryBlocked = false;
            return;
        case ActionId::SecondaryWeapon:
            SecondaryBlocked = false;
            return;
        case ActionId::LateralLeft:
            StrafeLeft = false;
            return;
        case ActionId::LateralRight:
            StrafeRight = false;
            return;
        case ActionId::CruiseControl:
            return EndCruisePress();
        case ActionId::Horn:
            if (!_sounds) return;
            return GameState().IsPaused ? _sounds->StopHornImmediately() : _sounds->StopHorn();
        default:
            return;
    }
}

void PlayerVesselSystems::Interact() { _services->Props.Interact(false); }

bool PlayerVesselSystems::CanCruise() const { return IsFree() && SeesWorld(); }

bool PlayerVesselSystems::IsChoosing() {
    return Actions::WentDown(Controls::Setup().SubmitAction) && UiSelection::GetSelected();
}

void PlayerVesselSystems::EndCruisePress() {
    if (!_cruisePressTime) return;
    const double held = Time::Now() - *std::exchange(_cruisePressTime, std::nullopt);
    if (held >= OverdriveHoldTime) {
        if (_engineMode == EngineMode::Boosted && _boostHeat > 0) SetChargeSound(false);
        return;
    }
    if (!CanCruise()) return;
    if (_isCruising) return StopCruising();
    if (_engineMode == EngineMode::Overdrive) return;
    _isCruising = _isFirstPush = true;
    ForwardInput = MaxForwardInput;
}

void PlayerVesselSystems::StopCruising() {
    if (std::exchange(_isCruising, false)) ForwardInput = 0;
}

void PlayerVesselSystems::ToggleShipObjects() {
    if (!shipObjectsGate.IsOpen(GameState())) return;
    bool& areOut = Character()->AreLampsOut;
    areOut = !areOut;
    const GeneralSounds& sounds = _services->Sounds.CueTable().General;
    _services->Sounds.PlayCue(areOut ? sounds.ShipObjectsOff : sounds.ShipObjectsOn);
    ShowShipObjects();
}

void PlayerVesselSystems::ShowShipObjects() {
    const bool areOut = Character()->AreLampsOut;
    for (const Ref<GameObject>& object : _shipObjects) {
        if (object) object->SetActive(!areOut);
    }
    GameState().AreShipObjectsOff = areOut;
}

// The lateral thrusters.

void PlayerVesselSystems::HoldLateral(bool isLeft, bool isPress) {
    const auto character = Character();
    bool& isSliding = isLeft ? StrafeLeft : StrafeRight;
    if (isSliding || !character || character->FuelFraction <= 0 || !SeesWorld() || !IsFree()) return;
    if (!CanSlide(isPress ? 0 : lateralHeatReserve)) {
        if (isPress) Clank();
        return;
    }
    isSliding = true;
    if (isPress) Puff();
}

bool PlayerVesselSystems::CanSlide(float leastReserve) const {
    if (IsHot() || LateralLocked) return false;
    if (_engineMode == EngineMode::Overdrive && Boost().DisableLateralThrusters) return false;
    return static_cast<float>(Character()->Heat()) + _heatFraction < lateralHeatLimit - leastReserve;
}

void PlayerVesselSystems::Clank() {
    if (_warningCooldown > 0) return;
    if (_sounds) _sounds->PlayThrusterRefusalSound();
    _warningCooldown = refusalPause;
}

void PlayerVesselSystems::Puff() {
    if (_lastPuffTime + LateralPuffCooldown > Time::UnscaledNow()) return;
    _lastPuffTime = Time::UnscaledNow();
    _services->Instruments.LateralPuff();
    _services->Ticker.SpendFuel(LateralPuffFuelCost);
}

// What goes on by itself.

void PlayerVesselSystems::FixedUpdate() {
    const auto character = Character();
    if (!character || !sailingGate.IsOpen(GameState())) return;
    BurnFuel(*character);
    if (character->FuelFraction <= 0 || !IsFree()) return;
    const bool wasSliding = StrafeLeft || StrafeRight;
    Body->IsRotationFrozen = false;
    ApplyThrust(true);
    HeatLateralThrusters(*character);
    if (wasSliding && !StrafeLeft && !StrafeRight) Clank();
}

void PlayerVesselSystems::BurnFuel(const CharacterEquipmentModel& character) {
    const BoostProfile& boost = Boost();
    const float rates[] = {1, boost.PassiveFuelConsumptionMultiplier, boost.ActiveFuelConsumptionMultiplier};
    // Made fast she burns nothing, whatever is held. An empty barrel is asked too, so that the next one is
    // opened.
    const bool isDriven = IsFree() && (TurnInput != 0 || ForwardInput != 0);
    if (isDriven || character.FuelFraction == 0) {
        _services->Ticker.BurnFuel(Time::FixedDelta() * rates[static_cast<size_t>(_engineMode)]);
    }
    if (_engineMode != EngineMode::Overdrive) return;
    const bool isDry = character.FuelFraction == 0 && LevelOf(_services->Known.Fuel()) == 0;
    if (isDry || character.HasQuality(_services->Known.SmotheredFurnace())) ExitOverdrive(true);
}

void PlayerVesselSystems::HeatLateralThrusters(const CharacterEquipmentModel& character) {
    if (StrafeLeft || StrafeRight) {
        const float heat = Configuration().LateralThrustHeatRate * Time::FixedDelta() * LateralHeatRate;
        _heatFraction += heat;
        if (static_cast<float>(character.Heat()) + _heatFraction >= lateralHeatLimit) {
            StrafeLeft = StrafeRight = false;
        }
    }
    if (_heatFraction < 1) return;
    const float whole = std::floor(_heatFraction);
    _heatFraction -= whole;
    if (_services->Ticker.AddHeat(static_cast<int32_t>(whole), false) != HeatIntake::Vented) return;
    NotifyHeatVented();
    NotifyCooling();
}

void PlayerVesselSystems::Update() {
    if (!Character()) return;
    OnFrame();
    _services->Ticker.Tick(Time::Delta(), _terrorState, !Character()->AreLampsOut);
    _services->Sounds.SetEerieAmbience(_terrorState >= 2);
    _services->Sounds.SetCalmAmbience(_terrorState < 0);
    _warningCooldown = std::max(0.0f, _warningCooldown - Time::Delta());
    FollowHeat();
    if (BackgroundRenderer) {
        const Vec2F passed = GetTransform().WorldPosition().XY() / BackgroundScale;
        BackgroundRenderer->OwnMaterial().Textures[SurfaceValues::MainTexture].Offset = passed;
    }
    if (!GameState().IsScreenTransitionRunning && !GameState().IsVesselObjectAttached) CheckRegionBoundary();
    Present();
}

void PlayerVesselSystems::FollowHeat() {
    if (!IsHot()) return;
    if (_engineMode == EngineMode::Overdrive) ExitOverdrive(false);
    if (_services->Ticker.TickHeatState(Time::Delta())) NotifyCooling();
}

void PlayerVesselSystems::LateUpdate() {
    if (!Character()) return;
    if (GameState().IsScreenOpen) {
        _isThrustHeard = _isReleaseSeen = false;
    } else if (std::abs(Actions::RawValue(ActionId::Thrust)) < restingThrust &&
               (_isReleaseSeen || !_isCruising)) {
        _isThrustHeard = true;
    }
    ReleaseIdleControls();
    DecayBoostHeat();
    VentFullHeat();
    _hasWoundDown = false;
    if (IsFree() || !Body) return;
    Body->Velocity = {};
    Body->AngularVelocity = 0;
}

void PlayerVesselSystems::VentFullHeat() {
    if (IsHot()) return;
    const float charged = _engineMode == EngineMode::Overdrive ? Boost().HeatRequired - _boostHeat
                          : _engineMode == EngineMode::Boosted ? _boostHeat
                                                               : 0;
    const float heat = static_cast<float>(Character()->Heat()) + _heatFraction + charged;
    const int32_t capacity = Configuration().HeatCapacity;
    if (heat < static_cast<float>(capacity)) return;
    _services->Ticker.AddHeat(capacity, true);
    _services->Instruments.HeatVented();
}

void PlayerVesselSystems::UpdatePresentation() {
    if (GameState().IsTitleActive || GameState().IsRegionLoading || GameState().IsPaused) return;
    const float lateral = StrafeLeft ? 1.0f : StrafeRight ? -1.0f : 0.0f;
    const float thrust = ForwardInput / MaxSpeed;
    if (_rig) {
        const float level = BoostLevel();
        _services->Instruments.SetBoostLevel(level);
        const float gauge = _engineMode == EngineMode::Overdrive ? 1 - level : level;
        if (_attachState == VesselAttachState::Moving) {
            _rig->ShowCarried(gauge);
        } else if (IsFree()) {
            _rig->ShowMotion(TurnInput, thrust, lateral, gauge);
        } else {
            _rig->ShowMotion(0, 0, 0, gauge);
        }
    }
    if (_sounds) {
        const bool rests = _attachState == VesselAttachState::Attached;
        rests ? _sounds->Configure(0, 0, 0, false)
              : _sounds->Configure(TurnInput, thrust, lateral, StrafeLeft || StrafeRight);
    }
    _speedBand = ForwardSpeed <= MaxSpeed * slowSpeed       ? VesselSpeedBand::Slow
                 : ForwardSpeed <= MaxSpeed * cruisingSpeed ? VesselSpeedBand::Cruising
                                                            : VesselSpeedBand::Fast;
}

float PlayerVesselSystems::GetMinAngularThrustFactor() const {
    return _engineMode == EngineMode::Overdrive ? Boost().AngularSpeedModifier : MinAngularThrustFactor;
}

float PlayerVesselSystems::GetEffectorInfluence(Vec3F moveDirection, Vec3F position) {
    const BoostProfile& boost = Boost();
    const float multipliers[] = {1, boost.PassiveMaxSpeedMultiplier, boost.ActiveMaxSpeedMultiplier};
    return AgentMovementBase::GetEffectorInfluence(moveDirection, position) +
           (multipliers[static_cast<size_t>(_engineMode)] - 1) * MaxSpeed;
}

}  // namespace vaylorn
