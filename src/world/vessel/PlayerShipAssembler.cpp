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
    character.SetQualityValue(_qualities.Get(Ship().QualityId), 0);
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
    // She is sound, but for what fittings add.
    int32_t hull = character.GetLevel(_known.MostHull());
    for (const auto& [quality, amount] : Ship().Components) {
        if (quality == _known.MostHull()) hull += amount;
    }
    if (hull > 0) character.SetQualityValue(_known.Hull(), hull);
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
    const float delta = to - from;
    if (Approximately(delta, 0)) return zeroText ? "±0" : "";
    const float hundredths = delta * 100;
    const std::string number =
        oneDecimal ? ToText(double{delta}, 1)
                   : ToText((delta > 0 ? std::ceil(hundredths) : std::floor(hundredths)) / 100);
    const DescriptionTexts& texts = InterfaceTexts::Get().Descriptions;
    return (delta > 0 ? texts.Gain + "+" : texts.Loss) + number + "</colour>";
}

}  // namespace vaylorn
