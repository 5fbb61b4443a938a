#pragma once

#include "ai/navigation/AiLocationRegistry.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "world/vessel/IVesselCueSink.h"
#include "world/vessel/IVesselProvider.h"
#include "world/vessel/fittings/IVesselStatSource.h"

namespace vaylorn {

class DestroyHelper;
class PlayerVesselSystems;

/// Puts the vessel into the world, with the part that makes it the ship that the character has.
class PlayerShipAssembler final : public IVesselProvider {
public:
    PlayerShipAssembler(ICharacterProvider& characters, IKnownQualities& known, IVesselStatSource& ships,
                        AiLocationRegistry& locations, IVesselCueSink& instruments)
        : _characters(characters),
          _known(known),
          _ships(ships),
          _locations(locations),
          _instruments(instruments) {}

    Ref<IPlayerVessel> Vessel() const override;
    Ref<Transform> VesselTransform() const override;
    VesselSpeedBand GetVesselSpeedBand() const override;
    VesselAttachState GetVesselAttachState() const override;

    Shared<ChartRingData> SpawnVessel(Vec3F position, float headingDegrees) override;
    void DestroyVessel() override;
    void ChangeShip(const Shared<Quality>& ship) override;
    void ApplyShipStats() override;
    void RefreshVesselMounts() override;
    void Interact() override;

    Ref<AiNavigationGraph> GetZoneAtVessel() const override;
    Ref<AiNavNode> GetNavigationNodeAtVessel() const override;
    Shared<Quality> GetShipPossessionQuality() const override;
    ReactiveProperty<int32_t>& EngagedAgents() override { return _engagedAgents; }

    /// No more hull and crew than the ship can have.
    static void KeepWithinLimits(CharacterEquipmentModel& character, const IKnownQualities& known);
    /// How much more the second one is, in the colour of a gain or a loss. Nothing for no difference, unless
    /// that is to be shown too.
    static std::string FormatStatDelta(float from, float to, bool oneDecimal, bool zeroText);

private:
    /// As the character's slot for it says.
    HeldQualityViewModel Ship() const;
    void MountShipPart();
    Vec2F Position() const;

    ICharacterProvider& _characters;
    IKnownQualities& _known;
    IVesselStatSource& _ships;
    AiLocationRegistry& _locations;
    IVesselCueSink& _instruments;
    Ref<PlayerVesselSystems> _vessel;
    Ref<DestroyHelper> _part;
    ReactiveProperty<int32_t> _engagedAgents;
};

}  // namespace vaylorn
