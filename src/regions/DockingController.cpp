#include "regions/DockingController.h"

#include "world/captain/Autosave.h"
#include "world/things/docks/DockPoint.h"

namespace vaylorn {

void DockingController::PlayAttached(const Ref<DockPoint>& dock, bool option) {
    _vessels.Vessel()->DockAt(dock, OpenPort(), option);
}

void DockingController::AttachToVessel(const Ref<DockPoint>& dock, bool) {
    _vessels.Vessel()->Attach(dock, OpenPort());
}

IPlayerVessel::DockedCallback DockingController::OpenPort() {
    return [this](const Ref<DockPoint>& dock, bool option) {
        ReleaseWorldHold();
        if (dock) Dock(*dock, option);
    };
}

void DockingController::Dock(const DockPoint& dock, bool option) {
    ChartRingData& charts = *_characters.Current()->ChartSet;
    charts.CurrentSceneName = dock.LocationKey;
    charts.CurrentPlaceName = dock.DisplayName;
    EnterPlace(dock.ContextId, dock.GroupIds.at(0));
    if (option) {
        charts.SecondRegionKey = charts.CurrentRegionKey;
        charts.SecondSceneName = charts.CurrentSceneName;
        charts.SecondPlaceName = charts.CurrentPlaceName;
        charts.SecondCell = charts.CurrentCell;
    }
    Autosave(_characters, _dialogs);

    _state.IsDockOptionSet = option;
    _state.IsVesselDocked.Set(true);
    LocationMenuData menu;
    menu.Name = dock.DisplayName;
    menu.StoryletSource = dock.ContextId;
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
