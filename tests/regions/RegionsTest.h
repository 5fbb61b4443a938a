#pragma once

#include "support/GameTest.h"
#include "ui/menus/title/TitleMenuPresenter.h"
#include "world/above/IDockService.h"
#include "world/things/SceneMarker.h"
#include "world/things/messages/WorldTextPopup.h"

namespace vaylorn {

/// A captain in the world, with a vessel that goes where the test puts it.
class RegionsTest : public GameTest {
protected:
    RegionsTest() { StartGame(); }

    ICharacterProvider& Characters() { return Services.Resolve<ICharacterProvider>(); }
    ChartRingData& Charts() { return *Characters().Current()->ChartSet; }
    IDockService& Docks() { return Services.Resolve<IDockService>(); }

    void EnterWorld(bool isPrologue = false) {
        Characters().StartNewCharacter("Ida Harrow", true, "", isPrologue);
        // As the title leaves it.
        Services.Resolve<TitleMenuPresenter>().Dispose();
        State().IsTitleActive = false;
        EnterGame(State());
        ASSERT_TRUE(WaitForRegion());
    }
    bool WaitForRegion() {
        const auto isLoading = [this] { return State().IsRegionLoading.Get(); };
        return WaitFor(isLoading) && WaitFor([&] { return !isLoading(); });
    }
    /// On the screen that follows the prologue.
    void MakeCaptain() const {
        Play(
            "wait 600 text Leave it to chance\nwait 600 no flag IsScreenTransitionRunning\nclick Leave it to "
            "chance\nframes 2\n"
            "click Sign the book\nwait 600 no object StepWizardView\n"
            "wait 600 no flag IsScreenTransitionRunning\n");
    }
    IVesselProvider& Vessels() { return Services.Resolve<IVesselProvider>(); }
    Vec2F VesselPosition() { return Vessels().VesselTransform()->WorldPosition().XY(); }
    void MoveVessel(Vec2F position) {
        Vessels().VesselTransform()->SetWorldPosition(position);
        RunSeconds(1.1f);
    }
    static Ref<SceneMarker> Place(const std::string& scene) {
        for (const Ref<SceneMarker>& marker : World::Get().FindAll<SceneMarker>(true)) {
            if (marker->Object().GetScene()->Name == scene) return marker;
        }
        return nullptr;
    }
};

}  // namespace vaylorn
