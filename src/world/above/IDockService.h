#pragma once

#include "world/vessel/IPlayerVessel.h"

namespace vaylorn {

/// Brings the vessel into port and out of it.
class IDockService {
public:
    virtual ~IDockService() = default;
    /// Moves the vessel onto the dock; the port opens when it has arrived.
    virtual void MoveToDock(const Ref<DockPoint>& dock, bool isHomePort) = 0;
    /// The same at once, for a character that was stored in port.
    virtual void PutAtDock(const Ref<DockPoint>& dock, bool isHomePort) = 0;
    virtual void Undock(const Ref<DockPoint>& dock) = 0;
    /// The vessel was exchanged in port, and nobody may dock until it is released.
    virtual bool IsExchangePending() const = 0;
    virtual void ReleaseWorldHold() = 0;
    virtual VesselAttachState GetAttachState() const = 0;
    /// Uses what the vessel has in reach.
    virtual void LetVesselInteract() = 0;
};

}  // namespace vaylorn
