#pragma once

#include "chart/RegionChart.h"
#include "engine/reactive/ReactiveProperty.h"
#include "world/vessel/IPlayerVessel.h"

namespace vaylorn {

class AiNavNode;
class AiNavigationGraph;

/// Where the player's vessel is to be had, and how it comes and goes.
class IVesselProvider {
public:
    virtual ~IVesselProvider() = default;

    /// Empty while there is none.
    virtual Ref<IPlayerVessel> Vessel() const = 0;
    virtual Ref<Transform> VesselTransform() const = 0;
    virtual VesselSpeedBand GetVesselSpeedBand() const = 0;
    virtual VesselAttachState GetVesselAttachState() const = 0;
    /// In port or at a mooring.
    bool IsMadeFast() const { return GetVesselAttachState() == VesselAttachState::Attached; }

    /// Makes the vessel, in place of a live one, and gives the charts of its character.
    virtual Shared<ChartRingData> SpawnVessel(Vec3F position, float headingDegrees) = 0;
    virtual void DestroyVessel() = 0;
    /// The character changes to another ship.
    virtual void ChangeShip(const Shared<Quality>& ship) = 0;
    /// A ship that is new to the character comes whole.
    virtual void ApplyShipStats() = 0;
    virtual void RefreshVesselMounts() = 0;

    /// Uses what the vessel has in reach.
    virtual void Interact() = 0;

    /// The waypoints of the place where the vessel is; empty between the places.
    virtual Ref<AiNavigationGraph> GetZoneAtVessel() const = 0;
    virtual Ref<AiNavNode> GetNavigationNodeAtVessel() const = 0;
    /// The ship that the character has.
    virtual Shared<Quality> GetShipPossessionQuality() const = 0;
    /// How many have the player as their target, and are near.
    virtual ReactiveProperty<int32_t>& EngagedAgents() = 0;
};

}  // namespace vaylorn
