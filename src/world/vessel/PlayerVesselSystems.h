#pragma once

#include "ai/movement/AgentMovementBase.h"
#include "ai/weapons/ChanceEffects.h"
#include "chart/libraries/EquipmentItem.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Renderer.h"
#include "engine/time/Tween.h"
#include "presentation/GameUtilities.h"
#include "world/vessel/IPlayerVessel.h"
#include "world/vessel/VesselServices.h"

namespace vaylorn {

class AnimatorStateSetter;
class AttachSequenceEvents;
class CameraZoomRig;
class DestroyHelper;
class GameSoundEvents;
class QualityGainPopup;
class SoundAnimationEvent;
class SoundAndParticlesTrigger;
class WorldTextPopup;

enum class EngineMode {
    Plain,
    /// The special item works, and overdrive can be charged.
    Boosted,
    Overdrive
};

/// The player's vessel: what the player asks of it, and what comes of that. Its kind of ship is a part that
/// is put below it.
class PlayerVesselSystems final : public AgentMovementBase, public IPlayerVessel {
public:
    FIELDS_DECLARED
    /// Its services are set too.
    using DescribedBase = AgentMovementBase;

    /// Holds the ship's part.
    Ref<Transform> ModelParent;
    /// Steam, when hot machinery is forced.
    Ref<SoundAndParticlesTrigger> ShipEffect;
    Ref<QualityGainPopup> FeedbackPrefab;
    /// The water. It passes by as the vessel moves: one copy of its picture for so many units.
    Ref<Renderer> BackgroundRenderer;
    float BackgroundScale = 3000;

    // A push of the lateral thrusters; the pause between two counts in real time.
    float LateralPuffFuelCost = 0.1f;
    float LateralPuffCooldown = 1.5f;

    // Overdrive.

    /// How long cruise control is held before it charges overdrive; a shorter press switches cruising.
    float OverdriveHoldTime = 0.3f;
    /// What overdrive multiplies: the usual thrust, or the greatest speed.
    bool OverdriveUsesForwardThrust = true;
    float ShakeAmplitude = 15;
    float ShakeDuration = 0.6f;
    /// Before the next charge.
    float OverdriveCooldown = 5;
    bool CooldownSoundEnabled = false;
    Ref<SoundPlayer> RefusalSound;
    Ref<AudioSource> ChargeUpSource;
    Ref<AudioSource> ChargeDownSource;
    Ref<AudioSource> OverdriveLoopSource;
    Ref<SoundPlayer> EngageSound;
    Ref<AudioSource> DisengageSource;
    Ref<AudioSource> WindDownSource;
    float ChargeFadeTime = 0.05f;
    float ChargeMaxVolume = 0.8f;

    /// Makes it this kind of ship.
    void ApplyBlueprint(DestroyHelper& part);
    /// Puts it there and gives it into the player's hands.
    void Initialise(Vec3F position);
    /// Ends the vessel with all that it listens to.
    void Teardown();
    /// Uses what is in reach.
    void Interact();
    /// Puts up the weapons that the character has in its slots.
    void RebuildMounts();
    /// Somebody near is after it.
    bool HasHostileCompany() const;

    VesselAttachState AttachState() const override { return _attachState; }
    VesselSpeedBand SpeedBand() const override { return _speedBand; }
    int32_t HullPercent() const override;
    int32_t TerrorState() const override { return _terrorState; }
    void SetTerrorState(int32_t state) override { _terrorState = state; }
    void SetTerrorState(int32_t zoneKind, float strength, bool isLeaving) override;

    void DockAt(const Ref<DockPoint>& dock, DockedCallback onDocked, bool isHomePort) override;
    void DockAtObject(const Ref<Animator>& animator, const Ref<SoundPlayer>& sound,
                      const Ref<GameObject>& object, DockedCallback onDocked) override;
    void FinishMoving() override { _docking.Complete(); }
    void Attach(const Ref<DockPoint>& dock, const DockedCallback& onDocked) override;
    void Detach(const Ref<DockPoint>& dock) override;
    void RunWhenScreenOpen(std::function<void()> action) override;
    void ClearAttachFlag() override;
    void HideShipModel() override;
    void ShowShipModel() override;
    void StartPassage(const std::string& regionKey) override;
    void EndPassage() override;
    void StoreVoyage() override;
    Ref<RegionData> CurrentRegion() const;

    void StartItemOffer() override;
    void CountUnusableItems() override;
    bool IsCruising() const override { return _isCruising; }
    void ShowFeedback(const Shared<Quality>& quality, int32_t amount, int32_t index) override;

    void TakeDamage(float amount, Vec2F impulse, const Ref<Component>& source) override;
    void ApplyChanceEffects(const std::vector<ChanceEffects>& bundles) override;
    void Fire(bool isPrimary) override;
    void NotifyHeatVented() override;
    void NotifyCooling() override;

    void FixedUpdate() override;
    void Update() override;
    void LateUpdate() override;
    void OnDisable() override;

protected:
    void UpdatePresentation() override;
    float GetMinAngularThrustFactor() const override;
    float GetEffectorInfluence(Vec3F moveDirection, Vec3F position) override;

private:
    /// What the vessel lies at.
    struct Berth {
        Ref<vaylorn::Animator> Animator;
        Ref<SoundPlayer> Sound;
        Ref<GameObject> Object;
    };
    struct Arrival {
        Ref<ChartCell> Cell;
        Vec2F Position;
    };
    using MarkerVisitor = std::function<void(ChartCell& cell, const ChartMarker& marker, Vec2F position)>;

    /// Empty between two sessions.
    Shared<CharacterEquipmentModel> Character() const { return _services->Characters.Current(); }
    int32_t LevelOf(const Shared<Quality>& quality) const;
    void Set(const Shared<Quality>& quality, int32_t level) const;
    /// Neither a dock or mooring holds her nor a gate.
    bool IsFree() const {
        return _attachState == VesselAttachState::Free && !GameState().IsVesselObjectAttached;
    }
    /// Overheated or cooling down.
    bool IsHot() const { return _services->Ticker.IsOverheated() || _services->Ticker.IsCooling(); }

    // Flight.

    void ListenToPlayer();
    void OnAxisInput(const InputActionEvent& event);
    void OnActionPressed(const InputActionEvent& event);
    void OnActionReleased(const InputActionEvent& event);
    /// Whether the world is what the player sees, and so the ship is what he steers.
    bool SeesWorld() const;
    bool TakesSteering() const;
    void SteerThrust(float value);
    void SteerTurn(float value);
    /// Lets go of what the player let go of while nothing was heard of it.
    void ReleaseIdleControls();
    /// Whoever lies at something, or is in a gate, would sail off by themselves when it lets go.
    bool CanCruise() const;
    /// The press that would cruise goes to a control.
    static bool IsChoosing();
    void EndCruisePress();
    void StopCruising();
    /// A thruster whose key is held slides her as soon as it can. Only the press itself is refused aloud.
    void HoldLateral(bool isLeft, bool isPress);
    bool CanSlide(float leastReserve) const;
    /// Something is stuck: what the player asks for can't be had now.
    void Clank();
    void Puff();
    void ToggleShipObjects();
    /// Lit or out, as the captain has them: lamps keep terror down, and draw the beasts.
    void ShowShipObjects();
    void BurnFuel(const CharacterEquipmentModel& character);
    void HeatLateralThrusters(const CharacterEquipmentModel& character);
    void FollowHeat();
    void VentFullHeat();
    void ResetTerrorLayers();

    // Overdrive.

    /// One that changes nothing when there is none.
    const BoostProfile& Boost() const;
    bool CanUseBoost() const;
    float BoostLevel() const;
    void RefreshEngineMode();
    void HoldCruiseControl(float value);
    void ChargeOverdrive();
    void RefuseOverdrive(const std::string& reason);
    void EngageOverdrive();
    void WindDownOverdrive();
    void ExitOverdrive(bool overheats);
    void DecayBoostHeat();
    void CoolBoost();
    void OnHullChanged();
    void SetChargeSound(bool isOn);
    void FadeChargeSound();
    void StopChargeSound();

    // Weapons.

    void RebuildMount(bool isPrimary, const Ref<IEquippableItem>& item);
    /// Whether there is a gun, and the press that holds its trigger belongs to it.
    bool HearsTrigger(bool isPrimary) const;
    static void NoteShot(bool isPrimary);
    void PullTrigger(bool isPrimary);
    /// The boiler has nothing for it now; one that is only being loaded isn't refused.
    bool IsRefused(const AgentWeapon& weapon) const;
    void PollAutoFire();
    void RearmTriggers();
    void UpdateCombatFlag();

    // Docking.

    void Dock(const Ref<DockPoint>& dock, Berth berth, DockedCallback onDocked, bool isHomePort);
    void FinishDocking(const Ref<DockPoint>& dock, bool isHomePort);
    Ref<CameraZoomRig> CameraRig();
    Routine WaitForScreen(std::function<void()> action);
    void TravelToArrivalPoint();
    Arrival FindArrival(const RegionChart& chart, const std::string& from) const;
    void ForEachMarker(const RegionChart& chart, const MarkerVisitor& visit) const;
    Routine EnterCellLater(Ref<ChartCell> cell);
    void ArriveInRegion();
    void FinishArrival();
    /// The scene of the cell that the character is in; empty while it isn't there.
    Ref<SceneMarker> CurrentPlace() const;
    /// What a vessel comes out of there; null where there is no gate.
    Ref<SoundAnimationEvent> CurrentPassage() const;
    void PrepareZones() const;
    /// The vessel is taken out of something by an animation.
    void EnterDockScene(AttachSequenceEvents& sequence);
    /// Where a stored character comes back to.
    void StoreNearestRoads() const;

    // What the vessel answers to.

    void ListenToCharacter();
    bool HearsNotices() const;
    /// One that doesn't last goes when it is no longer so.
    void ShowQualityNotice(const Quality& about, bool lasts);
    Routine ShowMessageLater(MessagePick message);
    static bool IsShown(const Ref<WorldTextPopup>& popup);
    /// `shown` refers to it until it has faded away.
    void ShowMessage(Ref<WorldTextPopup>& shown, const std::string& text);
    Routine OfferItems();
    void TakeOffItems(const std::vector<Shared<EquipmentSlot>>& slots);
    void PauseAudio(bool isScreenOpen);

    // The region around it.

    void CheckRegionBoundary();
    void SailingEventTick();
    bool IsBesideDock() const;
    void DrawSailingEvent(const CharacterEquipmentModel& character, int32_t deckId);
    void SetBackgroundMaterial(const Ref<RegionData>& region);

    Service<VesselServices> _services{this};
    Subscriptions _subscriptions;
    Ref<AnimatorStateSetter> _rig;
    Ref<GameSoundEvents> _sounds;
    std::vector<Ref<GameObject>> _shipObjects;
    Ref<CameraZoomRig> _cameraRig;

    VesselSpeedBand _speedBand = VesselSpeedBand::Slow;
    int32_t _terrorState = 1;
    bool _isCruising = false;
    /// The player hasn't let go of what he pushed when she began to cruise: ahead, it doesn't end that.
    bool _isFirstPush = false;
    /// After a screen has closed, the stick must rest before it is heard again.
    bool _isThrustHeard = false;
    bool _isReleaseSeen = true;
    /// What the lateral thrusters have made since the last whole point of heat.
    float _heatFraction = 0;
    double _lastPuffTime = 0;
    float _warningCooldown = 0;

    EngineMode _engineMode = EngineMode::Plain;
    /// What has been charged; in overdrive, how far it is wound down.
    float _boostHeat = 0;
    std::optional<double> _cruisePressTime;
    double _lastDisengageTime = 0;
    bool _isWindDownRequested = false;
    /// Once in a frame is enough.
    bool _hasWoundDown = false;
    bool _isChargeSoundOn = false;
    float _chargeUpTarget = 0;
    float _chargeDownTarget = 0;
    Ref<WorldTextPopup> _refusalMessage;
    int32_t _lastHullLevel = 0;

    /// An overheated weapon fires again only after the triggers were let go.
    bool _isTriggerRearmed = true;
    float _lastPrimaryTrigger = 0;
    float _lastSecondaryTrigger = 0;

    VesselAttachState _attachState = VesselAttachState::Free;
    /// In which whatever held her let her go.
    int64_t _freedFrame = -1;
    DockedCallback _onDocked;
    Tween::Handle _docking;
    RoutineHandle _screenWait;
    /// Where a gate takes it.
    std::string _targetRegionKey;
    /// The scene that it arrives in plays its sequence.
    bool _isArriving = false;

    std::vector<Ref<AudioSource>> _pausedSources;

    Ref<WorldTextPopup> _boundaryMessage;
    /// Ticks until something may happen, by the decks of what may.
    std::map<int32_t, float> _eventCountdowns;
};

}  // namespace vaylorn
