#pragma once

#include <functional>

#include "content/entities/Quality.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

class Animator;
class DockPoint;
class SoundPlayer;

enum class VesselAttachState {
    Free,
    /// On its way onto a dock.
    Moving,
    Attached
};

enum class VesselSpeedBand { Slow = 1, Cruising, Fast };

/// The player's ship, as the world around it deals with it.
class IPlayerVessel {
public:
    /// Told when the vessel has arrived. There is no dock when it lies at something else.
    using DockedCallback = std::function<void(const Ref<DockPoint>& dock, bool isHomePort)>;

    virtual ~IPlayerVessel() = default;

    virtual VesselAttachState AttachState() const = 0;
    virtual VesselSpeedBand SpeedBand() const = 0;
    /// It keeps its speed without the throttle.
    virtual bool IsCruising() const = 0;
    /// Rounded down.
    virtual int32_t HullPercent() const = 0;
    /// How terror moves around the vessel: -1 it falls, 0 it stays, 1 usual, 2 it rises faster.
    virtual int32_t TerrorState() const = 0;
    virtual void SetTerrorState(int32_t state) = 0;
    /// A zone of this kind begins or ends around the vessel; without strength it counts for nothing.
    virtual void SetTerrorState(int32_t zoneKind, float strength, bool isLeaving) = 0;

    // Docking: over some time, or at once.

    virtual void DockAt(const Ref<DockPoint>& dock, DockedCallback onDocked, bool isHomePort) = 0;
    virtual void DockAtObject(const Ref<Animator>& animator, const Ref<SoundPlayer>& sound,
                              const Ref<GameObject>& object, DockedCallback onDocked) = 0;
    /// On its way onto a dock, it lies there at once.
    virtual void FinishMoving() = 0;
    virtual void Attach(const Ref<DockPoint>& dock, const DockedCallback& onDocked) = 0;
    virtual void Detach(const Ref<DockPoint>& dock) = 0;
    /// Once, on the first frame in which a screen is open. Another call takes the place of the first.
    virtual void RunWhenScreenOpen(std::function<void()> action) = 0;
    /// What held the vessel lets it go.
    virtual void ClearAttachFlag() = 0;
    virtual void HideShipModel() = 0;
    virtual void ShowShipModel() = 0;

    /// The gate at which the vessel lies takes it to the region with this key; without one it goes at once.
    virtual void StartPassage(const std::string& regionKey) = 0;
    /// It has arrived there.
    virtual void EndPassage() = 0;
    /// Out at sea the voyage goes on at the nearest roads, as it does after a passage.
    virtual void StoreVoyage() = 0;

    /// In port: the items that wait for the character are offered.
    virtual void StartItemOffer() = 0;
    /// Notes how many items the character wears and can't use.
    virtual void CountUnusableItems() = 0;
    /// A figure that rises from the vessel.
    virtual void ShowFeedback(const Shared<Quality>& quality, int32_t amount, int32_t index) = 0;
};

}  // namespace vaylorn
