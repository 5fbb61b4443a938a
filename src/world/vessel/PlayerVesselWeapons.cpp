#include "ai/agents/AgentController.h"
#include "ai/navigation/AiLocationRegistry.h"
#include "ai/weapons/AgentWeapon.h"
#include "chart/IGameConfiguration.h"
#include "engine/input/Actions.h"
#include "engine/objects/World.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/PressRules.h"
#include "presentation/audio/GameSoundEvents.h"
#include "presentation/effects/SoundAndParticlesTrigger.h"
#include "presentation/input/UiPointerBlocker.h"
#include "state/Gate.h"
#include "world/shots/ProjectileMotion.h"
#include "world/vessel/AnimatorStateSetter.h"
#include "world/vessel/PlayerVesselSystems.h"

namespace vaylorn {

namespace {

/// A trigger that is pressed less counts as let go.
constexpr float releasedTrigger = 0.05f;

const Gate triggerGate = {&IGameState::IsVesselDocked, &IGameState::IsVesselObjectAttached,
                          &IGameState::IsStoryFadingOut};

int32_t TriggerOf(bool isPrimary) { return isPrimary ? ActionId::PrimaryWeapon : ActionId::SecondaryWeapon; }

/// A press on the interface is none of the guns' business, wherever the pointer goes while it is held.
bool IsMeantForInterface(const std::optional<InputElement>& button) {
    constexpr size_t interfaceButtons = 3;
    if (!button || button->Device() != DeviceKind::Mouse || button->Index() >= interfaceButtons) return false;
    const Ref<GameObject> met = EventSystem::Get().MetBy(static_cast<PointerButton>(button->Index()));
    return met && met->GetInParents<UiPointerBlocker>();
}

}  // namespace

void PlayerVesselSystems::RebuildMounts() {
    RebuildMount(true, _services->Characters.GetWeaponInSlot(1));
    RebuildMount(false, _services->Characters.GetWeaponInSlot(2));
}

void PlayerVesselSystems::RebuildMount(bool isPrimary, const Ref<IEquippableItem>& item) {
    Ref<AgentWeapon>& weapon = isPrimary ? PrimaryWeapon : SecondaryWeapon;
    weapon = nullptr;
    const Ref<AgentWeapon> prefab = item.As<AgentWeapon>();
    Ref<Transform> mount;
    if (_rig) mount = isPrimary ? _rig->PrimaryMountPoint : _rig->SecondaryMountPoint;
    if (!mount) {
        const char* const place = isPrimary ? "PrimaryMountPoint" : "SecondaryMountPoint";
        if (prefab) Log::Error("the ship has no " + std::string(place) + " for the " + prefab->Object().Name);
        return;
    }
    for (const Ref<Transform>& old : mount->Children()) World::Get().Destroy(old->Object());
    if (prefab) weapon = World::Get().Instantiate(prefab, mount);
}

bool PlayerVesselSystems::HearsTrigger(bool isPrimary) const {
    if (!(isPrimary ? PrimaryWeapon : SecondaryWeapon)) return false;
    return SeesWorld() && triggerGate.IsOpen(GameState()) &&
           !IsMeantForInterface(Actions::CauseOf(TriggerOf(isPrimary)));
}

void PlayerVesselSystems::NoteShot(bool isPrimary) {
    if (const auto button = Actions::CauseOf(TriggerOf(isPrimary))) PressRules::Get().NoteShot(*button);
}

void PlayerVesselSystems::PullTrigger(bool isPrimary) {
    if (!HearsTrigger(isPrimary)) return;
    if (!PressRules::Get().ClaimForShip(TriggerOf(isPrimary))) return Actions::LetGo(TriggerOf(isPrimary));
    NoteShot(isPrimary);
    const Ref<AgentWeapon>& weapon = isPrimary ? PrimaryWeapon : SecondaryWeapon;
    if (IsFree() && IsRefused(*weapon)) Clank();
    if (_engineMode == EngineMode::Overdrive) return;
    weapon->FireOrDetonate(OwnerTag, HeatSink, *this, _services->Ticker.IsOverheated());
}

bool PlayerVesselSystems::IsRefused(const AgentWeapon& weapon) const {
    if (_engineMode == EngineMode::Overdrive) return true;
    const bool isOut = weapon.TetheredProjectile && !weapon.TetheredProjectile->IsStopped();
    if (weapon.Busy || isOut) return false;
    if (weapon.HeatCost != 0 && !_services->Ticker.BearsHeat()) return true;
    return _services->Ticker.IsOverheated() && (weapon.Kind == WeaponKind::Tethered || !_isTriggerRearmed);
}

void PlayerVesselSystems::PollAutoFire() {
    if (GameState().IsScreenOpen || (_services->Ticker.IsOverheated() && !_isTriggerRearmed)) return;
    if (_services->Input.GetAction(ActionId::PrimaryWeapon).Value > 0) Fire(true);
    if (_services->Input.GetAction(ActionId::SecondaryWeapon).Value > 0) Fire(false);
}

void PlayerVesselSystems::Fire(bool isPrimary) {
    if (!HearsTrigger(isPrimary) || !IsFree() || _engineMode == EngineMode::Overdrive) return;
    NoteShot(isPrimary);
    _isTriggerRearmed = false;
    const Ref<AgentWeapon>& weapon = isPrimary ? PrimaryWeapon : SecondaryWeapon;
    const bool firesByItself =
        weapon->Kind == WeaponKind::Projectile || weapon->Kind == WeaponKind::ProximityMine;
    if (firesByItself) AgentMovementBase::Fire(isPrimary);
}

void PlayerVesselSystems::RearmTriggers() {
    if (!_services->Ticker.IsOverheated()) {
        _isTriggerRearmed = true;
        return;
    }
    const auto isLetGo = [this](int32_t action, float& last) {
        const float value = _services->Input.GetAction(action).Value;
        return value < std::exchange(last, value) || value <= releasedTrigger;
    };
    const bool isPrimaryLetGo = isLetGo(ActionId::PrimaryWeapon, _lastPrimaryTrigger);
    const bool isSecondaryLetGo = isLetGo(ActionId::SecondaryWeapon, _lastSecondaryTrigger);
    if (isPrimaryLetGo && isSecondaryLetGo) _isTriggerRearmed = true;
}

void PlayerVesselSystems::TakeDamage(float amount, Vec2F impulse, const Ref<Component>& source) {
    AgentMovementBase::TakeDamage(amount, impulse, source);
    if (const auto character = Character()) {
        character->ChangeQuality(_services->Known.Hull(), -TruncateToInt(amount));
    }
}

void PlayerVesselSystems::NotifyHeatVented() {
    if (ShipEffect) ShipEffect->Play();
    if (_sounds) _sounds->PlayHeatVentedSound();
}

void PlayerVesselSystems::NotifyCooling() {
    if (_sounds) _sounds->PlayCoolingSound();
}

bool PlayerVesselSystems::HasHostileCompany() const { return LevelOf(_services->Known.HostileCompany()) > 0; }

void PlayerVesselSystems::UpdateCombatFlag() {
    if (LevelOf(_services->Known.Hull()) < 1) return;
    const Vec2F position = GetTransform().WorldPosition().XY();
    const float range = Configuration().CombatRange;
    const auto isHunter = [&](const Ref<AgentMovementBase>& actor) {
        const Ref<AgentController> agent = actor ? actor.As<AgentController>() : nullptr;
        return agent && agent->Target == &Object() &&
               SquaredDistance(agent->GetTransform().WorldPosition().XY(), position) < range * range;
    };
    const bool isHunted = std::ranges::any_of(_services->Locations.GetAgents(), isHunter);
    if (isHunted != HasHostileCompany()) Set(_services->Known.HostileCompany(), isHunted ? 1 : 0);
}

}  // namespace vaylorn
