#pragma once

namespace vaylorn {

/// Puts the vessel back into its region.
class IVesselPlacer {
public:
    virtual ~IVesselPlacer() = default;
    /// That far from the region's centre, on the side where the vessel is, or nearer when something solid is
    /// in the way. It looks at the centre.
    virtual void PlaceVesselAtRegionDistance(float distance) = 0;
    /// Just inside the region, with the story screen closed.
    virtual void ReturnVesselToRegionEdge() = 0;
};

}  // namespace vaylorn
