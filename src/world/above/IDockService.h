#pragma once

#include "world/vessel/IPlayerVessel.h"

namespace vaylorn {

/// Brings the vessel into port and out of it.
class IDockService {
public:
    virtual ~IDockService() = default;
    /// Moves the vessel onto the dock; the port opens when it has arrived. `option` chooses the port's second
    /// kind of business.
    virtual void PlayAttached(const Ref<DockPoint>& dock, bool option) = 0;
    /// The same at once, for a character that was stored in port.
    virtual void AttachToVessel(const Ref<DockPoint>& dock, bool option) = 0;
    virtual void Undock(const Ref<DockPoint>& dock) = 0;
    /// The vessel was exchanged in port, and nobody may dock until it is released.
    virtual bool IsExchangePending() const = 0;
    virtual void ReleaseWorldHold() = 0;
    /// Whether the vessel is free, moving onto a dock, or attached.
    virtual VesselAttachState GetVesselValueA() const = 0;
    /// Uses what the vessel has in reach.
    virtual void RunVesselOperationB() = 0;
};

}  // namespace vaylorn
