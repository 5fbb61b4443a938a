#pragma once

#include "game/regions/IDockService.h"
#include "game/regions/SceneMarker.h"
#include "support/GameTest.h"
#include "support/StubVessel.h"
#include "world/things/WorldTextPopup.h"

namespace vaylorn {

/// Stands where it is put, and docks at once.
class PlacedVessel final : public StubVessel {
public:
    VesselAttachState State = VesselAttachState::Free;
    int OffersMade = 0;

    PlacedVessel() { World::Get().Destroy(Object); }

    Ref<IPlayerVessel> Vessel() const override { return _place ? StubVessel::Vessel() : nullptr; }
    Ref<Transform> VesselTransform() const override { return _place; }
    Shared<ChartRingData> SpawnVessel(Vec3F position, float heading) override {
        _place = World::Get().Create("Vessel").GetTransform();
        _place->SetWorldPosition(position);
        _place->SetWorldAngle(heading);
        return nullptr;
    }
    VesselAttachState AttachState() const override { return State; }
    void DockAt(const Ref<DockPoint>& dock, DockedCallback onDocked, bool option) override {
        State = VesselAttachState::Attached;
        onDocked(dock, option);
    }
    void Attach(const Ref<DockPoint>& dock, const DockedCallback& onDocked) override {
        DockAt(dock, onDocked, dock->DockKind);
    }
    void Detach(const Ref<DockPoint>&) override { State = VesselAttachState::Free; }
    void StartItemOffer() override { ++OffersMade; }

private:
    Ref<Transform> _place;
};

/// A captain in the world, with a vessel that goes where the test puts it.
class RegionsTest : public GameTest {
protected:
    RegionsTest() : GameTest([](Container&) {}) {
        Services.BindInstance(Ship).As<IVesselProvider>();
        StartGame();
    }

    ICharacterProvider& Characters() { return Services.Resolve<ICharacterProvider>(); }
    ChartRingData& Charts() { return *Characters().Current()->ChartSet; }
    IDockService& Docks() { return Services.Resolve<IDockService>(); }

    void EnterWorld(bool isPrologue = false) {
        Characters().StartNewCharacter("Ida Harrow", true, "", isPrologue);
        // As the title leaves it.
        State().IsLoading = false;
        EnterGame(State());
        ASSERT_TRUE(WaitForRegion());
    }
    bool WaitForRegion() {
        const auto isLoading = [this] { return State().IsRegionLoading.Get(); };
        return WaitFor(isLoading) && WaitFor([&] { return !isLoading(); });
    }
    void MoveVessel(Vec2F position) {
        Ship.VesselTransform()->SetWorldPosition(position);
        RunSeconds(1.1f);
    }
    static Ref<SceneMarker> Place(const std::string& scene) {
        for (const Ref<SceneMarker>& marker : World::Get().FindAll<SceneMarker>(true)) {
            if (marker->Object().GetScene()->Name == scene) return marker;
        }
        return nullptr;
    }

    PlacedVessel Ship;
};

}  // namespace vaylorn
