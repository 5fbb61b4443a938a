#include "regions/DockingController.h"

#include "world/captain/Autosave.h"
#include "world/things/docks/DockPoint.h"

namespace vaylorn {

void DockingController::MoveToDock(const Ref<DockPoint>& dock, bool isHomePort) {
    _vessels.Vessel()->DockAt(dock, OpenPort(), isHomePort);
}

void DockingController::PutAtDock(const Ref<DockPoint>& dock, bool) {
    _vessels.Vessel()->Attach(dock, OpenPort());
}

IPlayerVessel::DockedCallback DockingController::OpenPort() {
    return [this](const Ref<DockPoint>& dock, bool isHomePort) {
        ReleaseWorldHold();
        if (dock) Dock(*dock, isHomePort);
    };
}

void DockingController::Dock(const DockPoint& dock, bool isHomePort) {
    _characters.Current()->ResumeAtMarker = false;
    ChartRingData& charts = *_characters.Current()->ChartSet;
    charts.CurrentSceneName = dock.LocationKey;
    charts.CurrentPlaceName = dock.DisplayName;
    EnterPlace(dock.ContextId, dock.GroupIds.at(0));
    if (isHomePort) {
        charts.SecondRegionKey = charts.CurrentRegionKey;
        charts.SecondSceneName = charts.CurrentSceneName;
        charts.SecondPlaceName = charts.CurrentPlaceName;
        charts.SecondCell = charts.CurrentCell;
    }
    Autosave(_characters, _dialogs);

    _state.IsInHomePort = isHomePort;
    _state.IsVesselDocked.Set(true);
    LocationMenuData menu;
    menu.Name = dock.DisplayName;
    menu.MarketContextId = dock.ContextId;
    for (const int32_t group : dock.GroupIds) menu.Venues.push_back(_groups.Get(group));
    _menu.Show(menu);
    _story.Open();
    _offers.VisitLocation(dock.LocationTags);
    _vessels.Vessel()->StartItemOffer();
}

void DockingController::Undock(const Ref<DockPoint>& dock) {
    _state.IsVesselDocked.Set(false);
    _menu.Close();
    _story.ResetIfOpenedInPort();
    // Still in port: that is where a stored character comes back to.
    Autosave(_characters, _dialogs);
    EnterPlace(_configuration.DefaultStoryContextId, _configuration.DefaultContentGroupId);
    _vessels.Vessel()->Detach(dock);
}

void DockingController::EnterPlace(int32_t contextId, int32_t groupId) const {
    CharacterEquipmentModel& character = *_characters.Current();
    character.SetContext(_contexts.Get(contextId));
    character.SetGroup(_groups.Get(groupId));
}

}  // namespace vaylorn
