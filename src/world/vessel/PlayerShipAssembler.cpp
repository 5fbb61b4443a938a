#include "world/vessel/PlayerShipAssembler.h"

#include "ai/navigation/AiNavigationGraph.h"
#include "engine/objects/World.h"
#include "narrative/text/InterfaceTexts.h"
#include "world/vessel/DestroyHelper.h"
#include "world/vessel/PlayerVesselSystems.h"

namespace vaylorn {

namespace {

constexpr const char* vesselPrefab = "prefabs/Vessel";
const std::string partsFolder = "prefabs/parts/";
constexpr const char* usualPart = "Default";

Ref<DestroyHelper> FindPart(const std::string& name) {
    const std::string path = partsFolder + name;
    const bool isThere = !name.empty() && Assets::Exists(path + ".json");
    return Assets::Load<DestroyHelper>(isThere ? path : partsFolder + usualPart);
}

}  // namespace

Ref<IPlayerVessel> PlayerShipAssembler::Vessel() const { return _vessel; }

Ref<Transform> PlayerShipAssembler::VesselTransform() const {
    return _vessel ? Ref<Transform>(_vessel->GetTransform()) : nullptr;
}

VesselSpeedBand PlayerShipAssembler::GetVesselSpeedBand() const {
    return _vessel ? _vessel->SpeedBand() : VesselSpeedBand::Slow;
}

VesselAttachState PlayerShipAssembler::GetVesselAttachState() const {
    return _vessel ? _vessel->AttachState() : VesselAttachState::Free;
}

Shared<ChartRingData> PlayerShipAssembler::SpawnVessel(Vec3F position, float headingDegrees) {
    DestroyVessel();
    _vessel = World::Get().Instantiate(Assets::Load<PlayerVesselSystems>(vesselPrefab));
    MountShipPart();
    _vessel->Initialise(position);
    _vessel->GetTransform().SetWorldAngle(headingDegrees);
    return _characters.Current()->ChartSet;
}

void PlayerShipAssembler::DestroyVessel() {
    if (_vessel) _vessel->Teardown();
}

HeldQualityViewModel PlayerShipAssembler::Ship() const {
    return _characters.GetSlotContentViewModel(_known.ShipSlot());
}

void PlayerShipAssembler::MountShipPart() {
    _part = World::Get().Instantiate(FindPart(_ships.GetPrefabName(Ship().QualityId)));
    _vessel->ApplyBlueprint(*_part);
}

void PlayerShipAssembler::ChangeShip(const Shared<Quality>& ship) {
    CharacterEquipmentModel& character = *_characters.Current();
    if (const Shared<Quality> before = GetShipPossessionQuality()) character.SetQualityValue(before, 0);
    character.SetQualityValue(ship, 1);
    character.Equip(ship, false);
    character.AreLampsOut = false;
    if (_vessel) {
        const Vec3F position = _part->GetTransform().WorldPosition();
        const float angle = _part->GetTransform().WorldAngle();
        _part->DestroySelf();
        MountShipPart();
        _part->GetTransform().SetWorldPosition(position);
        _part->GetTransform().SetWorldAngle(angle);
        // The weapons went with the old ship.
        _vessel->RebuildMounts();
    }
    ApplyShipStats();
}

void PlayerShipAssembler::ApplyShipStats() {
    CharacterEquipmentModel& character = *_characters.Current();
    // The dents stay with the ship before, which fetched less for them.
    character.SetQualityValue(_known.Hull(), character.GetEffectiveLevel(_known.MostHull()));
    KeepWithinLimits(character, _known);
    _instruments.ShipChanged();
}

void PlayerShipAssembler::KeepWithinLimits(CharacterEquipmentModel& character, const IKnownQualities& known) {
    const std::pair<Shared<Quality>, Shared<Quality>> limits[] = {{known.Hull(), known.MostHull()},
                                                                  {known.Crew(), known.MostCrew()}};
    for (const auto& [gauge, most] : limits) {
        const int32_t limit = character.GetEffectiveLevel(most);
        if (character.GetEffectiveLevel(gauge) > limit) character.SetQualityValue(gauge, limit);
    }
}

void PlayerShipAssembler::RefreshVesselMounts() {
    if (_vessel) _vessel->RebuildMounts();
}

void PlayerShipAssembler::Interact() {
    if (_vessel) _vessel->Interact();
}

Vec2F PlayerShipAssembler::Position() const {
    return _vessel ? _vessel->GetTransform().WorldPosition().XY() : Vec2F::Zero;
}

Ref<AiNavigationGraph> PlayerShipAssembler::GetZoneAtVessel() const {
    return _locations.FindLocationAt(Position());
}

Ref<AiNavNode> PlayerShipAssembler::GetNavigationNodeAtVessel() const {
    const Ref<AiNavigationGraph> zone = GetZoneAtVessel();
    return zone ? zone->FindNodeInZone(Position()) : nullptr;
}

Shared<Quality> PlayerShipAssembler::GetShipPossessionQuality() const {
    const Shared<CharacterQuality> slot = _characters.Current()->GetEntry(_known.ShipSlot());
    return slot && slot->EquippedEntry ? slot->EquippedEntry->Quality : nullptr;
}

std::string PlayerShipAssembler::FormatStatDelta(float from, float to, bool oneDecimal, bool zeroText) {
    if (Approximately(from, to)) return zeroText ? "±0" : "";
    const float delta = to - from;
    // Away from zero, unless only the noise of floats is left over: from 1 to 0.71 it is -0.29.
    float hundredths = std::round(delta * 100);
    if (!Approximately(from + hundredths / 100, to))
        hundredths = delta > 0 ? std::ceil(delta * 100) : std::floor(delta * 100);
    const std::string number =
        oneDecimal ? ToText(std::nearbyint(double{delta} * 10) / 10) : ToText(hundredths / 100);
    const DescriptionTexts& texts = InterfaceTexts::Get().Descriptions;
    return (delta > 0 ? texts.Gain + "+" : texts.Loss) + number + "</colour>";
}

}  // namespace vaylorn
