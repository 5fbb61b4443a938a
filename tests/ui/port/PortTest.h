#pragma once

#include "regions/RegionsTest.h"
#include "rules/KnownQualities.h"
#include "ui/port/ILocationMenuPresenter.h"
#include "world/trade/IProspectBargainService.h"

namespace vaylorn {

/// A captain who can be in any port at once.
class PortTest : public RegionsTest {
protected:
    // Of the sample world.
    static constexpr int32_t Home = 107259, FarQuay = 107743, Stairs = 201900;

    PortTest() {
        EnterWorld();
        RunSeconds(2);
    }

    CharacterEquipmentModel& Captain() { return *Characters().Current(); }
    Shared<Quality> QualityOf(int32_t id) { return Services.Resolve<IQualityRepository>().Get(id); }
    int32_t Level(int32_t id) { return Captain().GetEffectiveLevel(QualityOf(id)); }
    void Set(int32_t id, int32_t level) { Captain().SetQualityValue(QualityOf(id), level); }
    Shared<ContentGroup> Venue(int32_t id) { return Services.Resolve<IContentGroupRepository>().Get(id); }
    IProspectBargainService& Offers() { return Services.Resolve<IProspectBargainService>(); }

    void Enter(int32_t port, const std::string& tags = "", LocationMenuData menu = {}) {
        Captain().SetContext(Services.Resolve<IStoryContextRepository>().Get(port));
        State().IsInHomePort = port == Home;
        State().IsVesselDocked.Set(true);
        menu.MarketContextId = port;
        if (menu.Venues.empty()) menu.Venues = {Venue(port)};
        Services.Resolve<ILocationMenuPresenter>().Show(menu);
        Offers().VisitLocation(tags);
        RunSeconds(0.5f);
    }
    void GoTo(const std::string& entry) {
        Play("point Handle/Trade\nframes 5\nclick " + entry + "\nframes 5\n");
    }
};

}  // namespace vaylorn
