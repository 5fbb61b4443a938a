#include "ai/agents/TimedCharge.h"

#include "ai/movement/AgentMovementBase.h"
#include "engine/objects/World.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/ObjectTags.h"
#include "rules/KnownQualities.h"
#include "world/vessel/IVesselCueSink.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

namespace {

constexpr std::string_view blastTrigger = "Blast";
// Animations of the vessel's instruments.
const std::string hullCue = "HullHit";
const std::string terrorCue = "TerrorHit";

}  // namespace

void TimedVesselCharge::Init(const Ref<Component>& owner, std::vector<ChanceEffects> effects) {
    _owner = owner;
    _effects = std::move(effects);
    PlayDeployCue();
}

void TimedVesselCharge::PlayDeployCue() {
    if (DeployCue) DeployCue->PlayIfIntervalElapsed();
}

void TimedVesselCharge::PlayBlastCue() {
    if (BlastCue) BlastCue->PlayIfIntervalElapsed();
}

void TimedVesselCharge::Update() {
    if (!_isArmed) return;
    _elapsed += Time::Delta();
    if (_elapsed <= FuseTime) return;
    _isArmed = false;
    World::Get().Destroy(Object(), SecondsUntilGone());
    Blast();
}

void TimedVesselCharge::OnTriggerEnter(Collider& other) {
    if (!other.IsTrigger && other.Object().Tag == tags::Player)
        _vessel = other.GetInParents<AgentMovementBase>();
}

void TimedVesselCharge::OnTriggerExit(Collider& other) {
    if (!other.IsTrigger && other.Object().Tag == tags::Player) _vessel = nullptr;
}

void TimedVesselCharge::Blast() {
    PlayBlastCue();
    if (!_vessel) return;
    if (Damage != 0 || PushForce != 0) {
        Hurt(*_vessel);
        _vessel->ApplyChanceEffects(std::exchange(_effects, {}));
    }
    HurtCharacter();
}

void TimedVesselCharge::Hurt(AgentMovementBase& actor) const {
    if (_owner == &actor) return;
    const Vec2F way = (actor.GetTransform().WorldPosition() - GetTransform().WorldPosition()).XY();
    actor.TakeDamage(static_cast<float>(Damage), way.Normalized() * PushForce, _owner);
}

void TimedVesselCharge::HurtCharacter() const {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (HullLoss != 0 && character) {
        _cues->NamedCue(hullCue);
        character->ChangeQuality(_known->Hull(), -HullLoss);
    }
    if (TerrorGain != 0) {
        _cues->NamedCue(terrorCue);
        _vesselState->ChangeTerror(TerrorGain);
    }
}

void TimedAreaCharge::OnTriggerEnter(Collider& other) {
    TimedVesselCharge::OnTriggerEnter(other);
    const Ref<AgentMovementBase> agent = other.GetInParents<AgentMovementBase>();
    if (!other.IsTrigger && other.Object().Tag == tags::Agent && agent) _occupants.push_back(agent);
}

void TimedAreaCharge::OnTriggerExit(Collider& other) {
    TimedVesselCharge::OnTriggerExit(other);
    const auto left =
        std::find(_occupants.begin(), _occupants.end(), other.GetInParents<AgentMovementBase>());
    if (!other.IsTrigger && left != _occupants.end()) _occupants.erase(left);
}

void TimedAreaCharge::Blast() {
    if (Animator) Animator->SetTrigger(blastTrigger);
    TimedVesselCharge::Blast();
    if (Damage == 0 && PushForce == 0) return;
    // Whoever dies of it leaves the trigger. One with several colliders is hurt once.
    std::vector<Ref<AgentMovementBase>> hurt;
    for (const Ref<AgentMovementBase>& agent : std::vector(_occupants)) {
        if (!agent || std::find(hurt.begin(), hurt.end(), agent) != hurt.end()) continue;
        hurt.push_back(agent);
        Hurt(*agent);
    }
}

void TimedChargeDeployer::Prepare() {
    Cooldown = ExtraDelay + ChargePrefab->FuseTime;
    // One that lies in the rack itself.
    if (ChargePrefab->Object().IsActive()) ChargePrefab->Object().SetActive(false);
}

void TimedChargeDeployer::Deploy(const Ref<Component>& owner, const Transform& spawnPoint) {
    CooldownLeft = Cooldown;
    Ref<Transform> parent = AttachToSpawnPoint ? Ref<Transform>(const_cast<Transform&>(spawnPoint)) : nullptr;
    TimedVesselCharge& charge = World::Get().Instantiate(ChargePrefab, parent);
    charge.GetTransform().SetWorldPosition(spawnPoint.WorldPosition());
    charge.GetTransform().SetWorldAngle(spawnPoint.WorldAngle());
    charge.Object().SetActive(true);
    charge.Init(owner, Effects);
}

}  // namespace vaylorn
