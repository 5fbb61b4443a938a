#include "game/regions/DockingController.h"

#include "game/regions/VoyageTexts.h"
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
    Save();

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
    Save();
    EnterPlace(_configuration.EntityIdB, _configuration.EntityIdA);
    _vessels.Vessel()->Detach(dock);
}

void DockingController::EnterPlace(int32_t contextId, int32_t groupId) const {
    CharacterEquipmentModel& character = *_characters.Current();
    character.SetContext(_contexts.Get(contextId));
    character.SetGroup(_groups.Get(groupId));
}

void DockingController::Save() {
    try {
        _characters.SaveCurrent();
    } catch (const std::exception& error) {
        Log::Error(std::string("the character could not be stored in port: ") + error.what());
        const VoyageTexts& texts = VoyageTexts::Get();
        _dialogs.ShowMessage(texts.SaveProblemTitle, texts.SaveProblem);
    }
}

}  // namespace vaylorn
