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
        if (!dock || Guarded("opening a port", [&] { Dock(*dock, isHomePort); })) return;
        // A port that can't be entered must not keep the vessel.
        Undock(dock);
    };
}

LocationMenuData DockingController::MenuOf(const DockPoint& dock) const {
    LocationMenuData menu;
    menu.Name = dock.DisplayName;
    menu.MarketContextId = dock.ContextId;
    for (const int32_t group : dock.GroupIds) {
        menu.Venues.push_back(_groups.Get(group));
        if (!menu.Venues.back())
            throw DataError(dock.Describe() + ": GroupIds has " + std::to_string(group) +
                            ", which is no part of a town");
    }
    if (menu.Venues.empty()) throw DataError(dock.Describe() + " needs GroupIds: the parts of its town");
    if (!_contexts.Get(dock.ContextId)) throw DataError(dock.Describe() + " has the ContextId of no port");
    return menu;
}

void DockingController::Dock(const DockPoint& dock, bool isHomePort) {
    CharacterEquipmentModel& character = *_characters.Current();
    character.ResumeAtMarker = false;
    const LocationMenuData menu = MenuOf(dock);
    const Transform& vessel = *_vessels.VesselTransform();
    const GameObject& berth = dock.NearestBerth(vessel.WorldPosition());
    character.BerthName = berth.Name;
    const float turn = DeltaAngle(vessel.WorldAngle(), berth.GetTransform().WorldAngle());
    character.LiesReversed = std::abs(turn) > 90;
    ChartRingData& charts = *character.ChartSet;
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
