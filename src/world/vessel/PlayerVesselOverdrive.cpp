#include "chart/IGameConfiguration.h"
#include "presentation/audio/SoundPlayer.h"
#include "world/things/messages/WorldTextPopup.h"
#include "world/vessel/AnimatorStateSetter.h"
#include "world/vessel/CameraZoomRig.h"
#include "world/vessel/PlayerVesselSystems.h"
#include "world/vessel/VesselTexts.h"

namespace vaylorn {

namespace {

/// A sound that is set to its very end would have ended.
constexpr float almostAll = 0.999f;

void Begin(const Ref<AudioSource>& source) {
    if (source && !source->IsPlaying()) source->Play();
}

void End(const Ref<AudioSource>& source) {
    if (source) source->Stop();
}

/// The part of its clip from which it goes on.
void SetProgress(const Ref<AudioSource>& source, float part) {
    if (source && source->Clip) source->SetPosition(source->Clip->Length() * std::min(part, almostAll));
}

void StartSilently(const Ref<AudioSource>& source) {
    if (!source || source->IsPlaying()) return;
    source->Volume = 0;
    source->Play();
}

void Play(const Ref<SoundPlayer>& sound) {
    if (sound) sound->PlayIfIntervalElapsed();
}

}  // namespace

const BoostProfile& PlayerVesselSystems::Boost() const {
    static const BoostProfile none;
    const Ref<BoostProfile> boost = _services->Equipment.GetSpecialItem();
    return boost ? *boost : none;
}

float PlayerVesselSystems::BoostLevel() const {
    const float required = Boost().HeatRequired;
    return required > 0 ? _boostHeat / required : 0;
}

bool PlayerVesselSystems::CanUseBoost() const {
    const auto character = Character();
    return character && Boost().CanBeUsedBy(*character);
}

void PlayerVesselSystems::RefreshEngineMode() {
    if (CanUseBoost() && !GameState().IsOverdriveBlocked) {
        if (_engineMode == EngineMode::Plain) _engineMode = EngineMode::Boosted;
    } else if (_engineMode == EngineMode::Overdrive) {
        ExitOverdrive(true);
    } else {
        _engineMode = EngineMode::Plain;
    }
}

void PlayerVesselSystems::HoldCruiseControl(float value) {
    if (value <= 0) return;
    if (_engineMode == EngineMode::Overdrive) {
        if (_isWindDownRequested) WindDownOverdrive();
        return;
    }
    if (!Boost().HasActiveBoost || !_cruisePressTime) return;
    const double held = Time::Now() - *_cruisePressTime;
    if (held < OverdriveHoldTime) return;
    if (IsHot()) {
        // It would end as soon as it has begun. What is held charges once the boiler has cooled down.
        SetChargeSound(false);
        if (held - Time::Delta() < OverdriveHoldTime) Clank();
        return;
    }

    const VesselTexts& texts = VesselTexts::Get();
    const float fuel = Character()->FuelFraction + static_cast<float>(LevelOf(_services->Known.Fuel()));
    const float needed =
        _boostHeat > 0 ? Boost().ChargeCutoffFuelAmount : Boost().MinFuelToStartChargingEngage;
    if (GameState().IsOverdriveBlocked) return RefuseOverdrive(texts.OverdriveLocked);
    if (!CanUseBoost()) return RefuseOverdrive(texts.OverdriveUnavailable);
    if (Character()->HasQuality(_services->Known.SmotheredFurnace())) {
        return RefuseOverdrive(texts.OverdriveSmothered);
    }
    if (fuel < needed) return RefuseOverdrive(texts.OverdriveNeedsFuel);
    ChargeOverdrive();
}

void PlayerVesselSystems::ChargeOverdrive() {
    if (Time::Now() - _lastDisengageTime < OverdriveCooldown) {
        if (CooldownSoundEnabled && RefusalSound && !RefusalSound->IsPlaying()) Play(RefusalSound);
        return;
    }
    const float required = Boost().HeatRequired;
    if (_boostHeat == 0) {
        _services->Instruments.ChargeStarted(required / static_cast<float>(Configuration().HeatCapacity));
    }
    SetChargeSound(true);
    _boostHeat += Time::Delta() * Boost().EngageRate;
    if (_rig) _rig->ShowOverdriveChange(true, false);
    if (_boostHeat >= required) EngageOverdrive();
}

void PlayerVesselSystems::RefuseOverdrive(const std::string& reason) {
    _cruisePressTime = std::nullopt;
    Play(RefusalSound);
    if (_isChargeSoundOn) {
        SetChargeSound(false);
    } else {
        StopChargeSound();
    }
    if (!IsShown(_refusalMessage)) ShowMessage(_refusalMessage, reason);
}

void PlayerVesselSystems::EngageOverdrive() {
    _engineMode = EngineMode::Overdrive;
    GameState().IsOverdriveMode = true;
    _boostHeat = 0;
    _isChargeSoundOn = false;
    _isWindDownRequested = false;
    _isCruising = false;
    const float thrust = OverdriveUsesForwardThrust ? MaxForwardInput : MaxSpeed;
    ForwardInput = thrust * Boost().ActiveMaxSpeedMultiplier;

    Play(EngageSound);
    Begin(OverdriveLoopSource);
    StopChargeSound();
    if (_rig) _rig->ShowOverdrive();
    _services->Instruments.OverdriveEngaged();
    _services->Ticker.SpendFuel(Boost().EngagementFuelCost);
    _services->Props.HidePrompt();
    if (CameraRig()) CameraRig()->Shake(ShakeAmplitude, ShakeDuration);
    Set(_services->Known.OverdriveRuns(), 1);
}

void PlayerVesselSystems::WindDownOverdrive() {
    if (std::exchange(_hasWoundDown, true)) return;
    if (_boostHeat == 0) _services->Instruments.WindDownStarted();
    _boostHeat += Time::Delta() * Boost().DisengageRate;
    if (_rig) _rig->ShowOverdriveChange(false, true);
    if (_boostHeat >= Boost().HeatRequired) return ExitOverdrive(false);
    Begin(WindDownSource);
}

void PlayerVesselSystems::ExitOverdrive(bool overheats) {
    _engineMode = EngineMode::Plain;
    GameState().IsOverdriveMode = false;
    ForwardInput = 0;
    _boostHeat = 0;
    _cruisePressTime = std::nullopt;
    _lastDisengageTime = Time::Now();

    End(OverdriveLoopSource);
    End(WindDownSource);
    Begin(DisengageSource);
    StopChargeSound();
    RefreshEngineMode();
    if (overheats) _services->Ticker.AddHeat(Configuration().HeatCapacity, true);
    if (_rig) _rig->ShowOverdriveEnd();
    _services->Instruments.HeatVented();
    _services->Props.RefreshPrompt();
    Set(_services->Known.OverdriveRuns(), 0);
}

void PlayerVesselSystems::DecayBoostHeat() {
    if (_boostHeat > 0 && (_engineMode == EngineMode::Overdrive ? !_hasWoundDown : !_isChargeSoundOn)) {
        CoolBoost();
    }
    FadeChargeSound();
}

void PlayerVesselSystems::CoolBoost() {
    const bool isInOverdrive = _engineMode == EngineMode::Overdrive;
    const float rate = isInOverdrive ? Boost().DisengageLossRate : Boost().EngageLossRate;
    _boostHeat = std::max(0.0f, _boostHeat - Time::Delta() * rate);
    if (_rig) _rig->ShowOverdriveChange(false, false);
    if (isInOverdrive) End(WindDownSource);
    if (_boostHeat > 0) return;
    if (isInOverdrive) {
        _services->Instruments.WindDownCancelled();
    } else {
        _services->Instruments.ChargeLost();
        StopChargeSound();
    }
}

void PlayerVesselSystems::OnHullChanged() {
    const int32_t hull = LevelOf(_services->Known.Hull());
    if (hull >= std::exchange(_lastHullLevel, hull)) return;
    if (_engineMode == EngineMode::Overdrive) return ExitOverdrive(true);
    if (_engineMode != EngineMode::Boosted || _boostHeat <= 0) return;

    _boostHeat = std::max(0.0f, _boostHeat - Boost().EngageLossOnDamage);
    if (_boostHeat == 0 && !_isChargeSoundOn) return StopChargeSound();
    const float level = BoostLevel();
    if (ChargeUpSource && ChargeUpSource->IsPlaying()) SetProgress(ChargeUpSource, level);
    if (ChargeDownSource && ChargeDownSource->IsPlaying()) SetProgress(ChargeDownSource, almostAll - level);
}

// The sounds of charging run up and down like the heat itself.

void PlayerVesselSystems::SetChargeSound(bool isOn) {
    if (std::exchange(_isChargeSoundOn, isOn) == isOn) return;
    _chargeUpTarget = isOn ? ChargeMaxVolume : 0;
    _chargeDownTarget = isOn ? 0 : ChargeMaxVolume;
    const Ref<AudioSource>& source = isOn ? ChargeUpSource : ChargeDownSource;
    StartSilently(source);
    SetProgress(source, isOn ? BoostLevel() : 1 - BoostLevel());
}

void PlayerVesselSystems::FadeChargeSound() {
    const auto fade = [this](const Ref<AudioSource>& source, float target) {
        if (!source || !source->IsPlaying()) return;
        const float step = ChargeFadeTime > 0 ? Time::Delta() / ChargeFadeTime : ChargeMaxVolume;
        source->Volume = MoveTowards(source->Volume, target, step);
    };
    fade(ChargeUpSource, _chargeUpTarget);
    fade(ChargeDownSource, _chargeDownTarget);
}

void PlayerVesselSystems::StopChargeSound() {
    End(ChargeUpSource);
    End(ChargeDownSource);
}

}  // namespace vaylorn
