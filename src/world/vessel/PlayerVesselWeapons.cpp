#include "ai/agents/AgentController.h"
#include "ai/navigation/AiNavigationGraph.h"
#include "ai/weapons/AgentWeapon.h"
#include "chart/IGameConfiguration.h"
#include "engine/input/Actions.h"
#include "engine/objects/World.h"
#include "presentation/audio/GameSoundEvents.h"
#include "presentation/effects/SoundAndParticlesTrigger.h"
#include "state/Gate.h"
#include "world/vessel/AnimatorStateSetter.h"
#include "world/vessel/PlayerVesselSystems.h"

namespace vaylorn {

namespace {

/// A trigger that is pressed less counts as let go.
constexpr float releasedTrigger = 0.05f;

const Gate triggerGate = {&IGameState::IsScreenOpen, &IGameState::IsVesselDocked,
                          &IGameState::IsVesselObjectAttached, &IGameState::IsStoryFadingOut};
const Gate pressGate = triggerGate.With({&IGameState::IsRegionLoading, &IGameState::IsBannerShown});
const Gate fireGate = triggerGate.With({&IGameState::IsChartOpen});

/// A click on the interface is none of the guns' business.
bool IsMeantForInterface(bool isPrimary, const IGameState& state) {
    return state.IsPointerOverUi &&
           Actions::IsByMouse(isPrimary ? ActionId::PrimaryWeapon : ActionId::SecondaryWeapon);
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

void PlayerVesselSystems::PullTrigger(bool isPrimary) {
    if (_engineMode == EngineMode::Overdrive || !pressGate.IsOpen(GameState())) return;
    if (IsMeantForInterface(isPrimary, GameState())) return;
    const Ref<AgentWeapon>& weapon = isPrimary ? PrimaryWeapon : SecondaryWeapon;
    if (weapon) weapon->FireOrDetonate(OwnerTag, HeatSink, *this, _services->Ticker.IsOverheated());
}

void PlayerVesselSystems::PollAutoFire() {
    if (GameState().IsScreenOpen || (_services->Ticker.IsOverheated() && !_isTriggerRearmed)) return;
    if (_services->Input.GetAction(ActionId::PrimaryWeapon).Value > 0) Fire(true);
    if (_services->Input.GetAction(ActionId::SecondaryWeapon).Value > 0) Fire(false);
}

void PlayerVesselSystems::Fire(bool isPrimary) {
    const Ref<AgentWeapon>& weapon = isPrimary ? PrimaryWeapon : SecondaryWeapon;
    if (!weapon || !fireGate.IsOpen(GameState()) || IsMeantForInterface(isPrimary, GameState())) return;
    if (!IsFree() || _engineMode == EngineMode::Overdrive) return;
    _isTriggerRearmed = false;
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
    const Ref<AiNavigationGraph> place = _services->Locations.FindLocationAt(position);
    const bool isHunted =
        place && std::ranges::any_of(place->Agents, [&](const Ref<AgentMovementBase>& actor) {
            const Ref<AgentController> agent = actor ? actor.As<AgentController>() : nullptr;
            return agent && agent->Target == &Object() &&
                   SquaredDistance(agent->GetTransform().WorldPosition().XY(), position) < range * range;
        });
    if (isHunted != HasHostileCompany()) Set(_services->Known.HostileCompany(), isHunted ? 1 : 0);
}

}  // namespace vaylorn
