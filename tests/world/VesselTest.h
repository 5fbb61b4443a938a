#pragma once

#include "chart/ChartDealer.h"
#include "support/BlankChart.h"
#include "ui/flow/ScreensTest.h"
#include "ui/hud/HudTypes.h"
#include "world/above/IChartDiscoveryService.h"
#include "world/things/messages/WorldTextPopup.h"
#include "world/vessel/CameraZoomRig.h"
#include "world/vessel/IVesselProvider.h"
#include "world/vessel/PlayerVesselSystems.h"
#include "world/vessel/VesselTypes.h"

namespace vaylorn {

/// A region is there as soon as it is asked for.
struct InstantTravel final : IChartDiscoveryService {
    std::string Destination;

    Shared<ChartRingData> BuildChartData() override { return nullptr; }
    void ReassignUnvisitedCells(RegionChart&) override {}
    void AssignEntry(ChartCell&) override {}
    void AddVisibleCell(ChartCell&, const Ref<Transform>&) override {}
    void RemoveVisibleCell(ChartCell&) override {}
    const std::vector<ChartCellAddress>& VisibleCellAddresses() const override { return _none; }
    void RemoveVisibleAddress(ChartCellAddress) override {}
    void ChangeRegion(const Shared<RegionChart>& target, std::function<void()> onSwitching,
                      std::function<void()> onClosed, bool) override {
        Destination = target->Key;
        onSwitching();
        After(1).Subscribe(Owner, onClosed);
    }
    void Reset() override {}

private:
    struct : Tracked {
    } Owner;
    std::vector<ChartCellAddress> _none;
};

/// The storylets that were opened.
struct OpenedStorylets final : IEventScreen {
    std::vector<int32_t> Ids;

    void Initialize() override {}
    void Open() override {}
    void OpenStorylet(int32_t id) override { Ids.push_back(id); }
    void Interrupt(int32_t id) override { OpenStorylet(id); }
    void ResumeCurrentStorylet() override {}
    void ResetIfOpenedInPort() override {}
};

/// A vessel on the open sea of the sample world, steered by recorded input.
class VesselTest : public ScreensTest {
protected:
    VesselTest() {
        BindHudServices(Services);
        Services.Bind<BlankChart>().As<IChartPresenter>();
        Services.BindInstance(Travel).As<IChartDiscoveryService>();
        BindVesselServices(Services);
        Characters.StartNewCharacter("Ida Harrow", true, "", false);
        for (const Shared<RegionChart>& chart : Captain().ChartSet->Charts) {
            Services.Resolve<ChartDealer>().ReassignUnvisitedCells(*chart);
        }
        Ticker().Initialise();
        Services.Resolve<IMessageService>().Initialise();
        Spawn();
    }

    IVesselProvider& Provider() { return Services.Resolve<IVesselProvider>(); }
    VesselHeatSupplyTicker& Ticker() { return Services.Resolve<VesselHeatSupplyTicker>(); }
    CharacterEquipmentModel& Captain() { return *Characters.Current(); }
    PlayerVesselSystems& Vessel() { return *Provider().Vessel().As<PlayerVesselSystems>(); }
    Vec2F Position() { return Vessel().GetTransform().WorldPosition().XY(); }
    float Angle() { return Vessel().GetTransform().WorldAngle(); }
    float Speed() { return Vessel().Body->Velocity.Length(); }

    void Spawn(float heading = 0) {
        Provider().SpawnVessel(Configuration.VesselStartPosition, heading);
        RunFrames(2);
    }
    int32_t Level(const Shared<Quality>& quality) { return Captain().GetEffectiveLevel(quality); }
    void Set(const Shared<Quality>& quality, int32_t level) { Captain().SetQualityValue(quality, level); }
    void Overheat() { Ticker().AddHeat(Configuration.HeatCapacity, false); }
    /// All that stands written beside the vessel.
    static std::string Said() {
        std::string said;
        for (const Ref<WorldTextPopup>& popup : World::Get().FindAll<WorldTextPopup>()) {
            said += popup->Label->Text + "\n";
        }
        return said;
    }

    ICharacterProvider& Characters = Services.Resolve<ICharacterProvider>();
    IKnownQualities& Known = Services.Resolve<IKnownQualities>();
    IGameConfiguration& Configuration = Services.Resolve<IGameConfiguration>();
    InstantTravel Travel;
};

}  // namespace vaylorn
