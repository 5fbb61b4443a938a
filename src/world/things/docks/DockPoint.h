#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/render/Instance.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"
#include "world/above/IDiscardScreen.h"
#include "world/above/IDockService.h"
#include "world/above/INoticePopup.h"
#include "world/above/IScreenStack.h"
#include "world/things/InteractableBase.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// A place where the vessel can dock, while it lies along the dock's axis and inside the trigger.
class DockPoint final : public InteractableBase {
public:
    FIELDS(InteractableBase, IsHomePort, Berths, ContextId, GroupIds, LocationTags, EntityId, ContentId,
           PortFlag, IsPortVariant)
    CALLS(InteractableBase, TryDock, ForceDock, Undock, ShowDockPrompt, RequestApproach, MarkDiscovered)

    /// Heirs begin in the one that was visited last.
    bool IsHomePort = false;
    /// Where else a vessel can lie, such as across the jetty.
    std::vector<Ref<GameObject>> Berths;
    /// The story context of the port.
    int32_t ContextId = 0;
    /// What the port offers: content groups, one at least. The character enters the first.
    std::vector<int32_t> GroupIds;
    /// Decide which prospects and bargains are found here.
    std::string LocationTags;

    // What the chart tells of the port.

    int32_t EntityId = 0;
    int32_t ContentId = 0;
    /// Whoever comes to these waters by no gate of theirs arrives here.
    bool PortFlag = false;
    /// Another kind of port on the chart.
    bool IsPortVariant = false;

    /// What the player may ask for: docks, or leaves the dock.
    void TryDock();
    void ForceDock();
    void Undock();
    /// A vessel that is put into the trigger will lie at the dock at once.
    DockPoint& RequestApproach();
    /// The dock itself or one of its other berths.
    GameObject& NearestBerth(Vec3F vessel) const;
    /// The dock itself when no other has that name.
    GameObject& BerthNamed(const std::string& name) const;
    /// The vessel has docked or left.
    void RefreshPrompt();
    void ShowDockPrompt();
    void MarkDiscovered() { SetDiscovered(true); }
    /// It could dock, or would only have to turn.
    bool IsVesselInside() const { return _isVesselInside; }

    void OnEnable() override;
    void Start() override;
    void Update() override;
    void OnDisable() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    /// Thrust and cruise control leave a dock too.
    void OnActionPressed();
    bool IsAligned(const Transform& vessel) const;

    Service<ICharacterProvider> _characters{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IScreenStack> _screens{this};
    Service<IDockService> _docks{this};
    Service<IGameState> _state{this};
    Service<INoticePopup> _prompt{this};
    Service<IVesselProvider> _vessels{this};
    Service<IInputDeviceService> _input{this};
    Service<IDiscardScreen> _discard{this};
    Subscriptions _subscriptions;
    Instance<DockPoint> _instance{*this};
    bool _isVesselInside = false;
    bool _isAligned = false;
    bool _isApproachRequested = false;
};

}  // namespace vaylorn
