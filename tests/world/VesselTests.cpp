#include "ai/weapons/AgentWeapon.h"
#include "world/VesselTest.h"
#include "world/vessel/CameraScaledSceneObject.h"
#include "world/vessel/DestroyHelper.h"
#include "world/vessel/PlayerShipAssembler.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;
using testing::Not;

TEST_F(VesselTest, FiresWhatIsMountedUnlessSomethingForbidsIt) {
    ASSERT_TRUE(Vessel().PrimaryWeapon);
    EXPECT_FALSE(Vessel().SecondaryWeapon) << "an empty slot";
    const auto fires = [this](const std::string& button) {
        Vessel().PrimaryWeapon->Busy = false;
        Play("down " + button + "\nframes 3\nup " + button + "\nframes 2\n");
        return std::exchange(Vessel().PrimaryWeapon->Busy, false);
    };
    EXPECT_TRUE(fires("Space"));
    State().IsVesselDocked.Set(true);
    EXPECT_FALSE(fires("Space"));
    State().IsVesselDocked.Set(false);
    RunSeconds(0.3f);

    // What is clicked is the interface; the keys still mean the guns.
    GameObject& icon = World::Get().Create("Icon", Ref<Transform>(Flow().HudElement()));
    icon.Add<RectTransform>().SetSize({100, 100});
    icon.Get<RectTransform>()->SetAnchors(Anchor::BottomLeft);
    icon.Add<Image>();
    Play("point 20 20\nframes 20\n");
    EXPECT_TRUE(fires("Space"));
    EXPECT_FALSE(fires("Left Mouse Button"));
    icon.SetActive(false);
    EXPECT_TRUE(fires("Left Mouse Button"));

    // Another weapon in the slot is another one on deck.
    const Ref<AgentWeapon> old = Vessel().PrimaryWeapon;
    const auto slot = *std::ranges::find_if(Captain().EquipmentSlots, [](const auto& one) {
        return one->Item && one->Grade == 1 && one->SlotKindId <= EquipmentSlot::AnyWeapon;
    });
    const Ref<IEquippableItem> gun = slot->Item;
    Captain().Unequip(slot, false);
    EXPECT_FALSE(Vessel().PrimaryWeapon);
    Captain().TryEquip(slot, gun, false);
    EXPECT_TRUE(Vessel().PrimaryWeapon);
    EXPECT_NE(Vessel().PrimaryWeapon, old);
}

TEST_F(VesselTest, AHitCostsHull) {
    const int32_t hull = Level(Known.Hull());
    Vessel().TakeDamage(3.9f, {0, 500}, nullptr);
    EXPECT_EQ(Level(Known.Hull()), hull - 3);
    EXPECT_GT(Speed(), 1);
    EXPECT_EQ(Vessel().HullPercent(), (hull - 3) * 100 / Level(Known.MostHull()));
}

TEST_F(VesselTest, DocksTheNearerWayAndIsHeldThere) {
    GameObject& pier = World::Get().Create("Pier");
    pier.GetTransform().SetWorldPosition(Position() + Vec2F{100, 300});
    pier.GetTransform().SetWorldAngle(135);
    int arrivals = 0;
    Play("tap Left Shift\nframes 60\n");
    Vessel().DockAtObject(nullptr, nullptr, pier, [&](const Ref<DockPoint>& dock, bool) {
        EXPECT_FALSE(dock);
        ++arrivals;
    });
    EXPECT_EQ(Vessel().AttachState(), VesselAttachState::Moving);
    RunSeconds(Configuration.DockDuration + 0.2f);
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(Vessel().AttachState(), VesselAttachState::Attached);
    EXPECT_NEAR(Angle(), -45, 0.5f) << "stern first";
    EXPECT_NEAR(Distance(Position(), pier.GetTransform().WorldPosition().XY()), 0, 1);
    Play("down W\nframes 60\nup W\n");
    EXPECT_NEAR(Distance(Position(), pier.GetTransform().WorldPosition().XY()), 0, 1);

    Vessel().Detach(nullptr);
    Play("down W\nframes 60\nup W\n");
    EXPECT_GT(Speed(), 20);

    // Let go on the way, it never arrives.
    Vessel().DockAtObject(nullptr, nullptr, pier, [&](const auto&, bool) { ++arrivals; });
    RunSeconds(1);
    Vessel().Detach(nullptr);
    RunSeconds(Configuration.DockDuration);
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(Vessel().AttachState(), VesselAttachState::Free);
}

TEST_F(VesselTest, AGateTakesItToTheGateThatLeadsBack) {
    ChartRingData& charts = *Captain().ChartSet;
    Vessel().StartPassage("R3");
    EXPECT_EQ(Travel.Destination, "R3");
    EXPECT_TRUE(State().IsVesselObjectAttached);
    RunSeconds(1.5f);
    EXPECT_FALSE(State().IsVesselObjectAttached);
    EXPECT_EQ(charts.CurrentRegionKey, "R3");
    EXPECT_EQ(charts.CurrentSceneName, "FarPort") << "where a stored character comes back to";
    EXPECT_EQ(charts.CurrentPlaceName, "Far Quay");
    EXPECT_LT(Distance(Position(), {0, 97100}), 1);

    const LogCapture log;
    Vessel().StartPassage("Nowhere");
    EXPECT_FALSE(State().IsVesselObjectAttached);
    EXPECT_THAT(log.Text(), HasSubstr("Nowhere"));
}

TEST_F(VesselTest, WithoutAGateItArrivesAtThePortOfTheseWaters) {
    Captain().ChartSet->CurrentRegionKey = "R3";
    ChartMarker& port = Assets::Load<SceneData>("data/places/Far Quay")->ChartMarkers[0];
    port.PortFlag = true;
    Vessel().StartPassage("R3");
    port.PortFlag = false;
    EXPECT_LT(Distance(Position(), {110, 99870}), 1);
}

TEST_F(VesselTest, TheCrewRemarksOnWhatIsNew) {
    const auto hears = [this](int32_t terror) {
        for (const auto& popup : World::Get().FindAll<WorldTextPopup>())
            World::Get().Destroy(popup->Object());
        Set(Known.Terror(), terror);
        RunFrames(5);
        return !Said().empty();
    };
    EXPECT_FALSE(hears(30)) << "nobody minds";
    int32_t terror = 35;
    while (terror < 60 && !hears(terror)) ++terror;
    EXPECT_LT(terror, 60) << "they don't remark on each step, but on some";
    hears(60);
    EXPECT_FALSE(hears(55)) << "terror falls";
    EXPECT_FALSE(hears(60)) << "it has been there before";
    State().IsVesselDocked.Set(true);
    EXPECT_FALSE(hears(70)) << "in port nobody talks of it";
}

TEST_F(VesselTest, InPortTheCrewTakesOffWhatNobodyCanUse) {
    Set(Known.Gunnery(), 200);
    const Shared<Quality> cannon = Services.Resolve<IQualityRepository>().Get(200003);
    Set(cannon, 1);
    ASSERT_TRUE(Services.Resolve<IEquipmentService>().EquipEntityById(*cannon, true).IsSuccess());
    Set(Known.Gunnery(), 10);
    State().IsVesselDocked.Set(true);
    Vessel().CountUnusableItems();
    EXPECT_EQ(Level(Known.UnusableItems()), 1);

    UseGamepad();
    Vessel().StartItemOffer();
    RunFrames(40);
    EXPECT_TRUE(State().IsScreenOpen);
    Play("tap Return\nframes 30\n");
    EXPECT_EQ(Level(Known.UnusableItems()), 0);
    EXPECT_FALSE(State().IsScreenOpen);
}

TEST_F(VesselTest, ItIsWarnedWhereTheChartsEndAndGetsNoFarther) {
    const Vec2F centre = Configuration.Regions[0]->Centre;
    const auto edge = static_cast<float>(Configuration.Regions[0]->Radius);
    Vessel().GetTransform().SetWorldPosition(centre + Vec2F{0, edge - 750});
    RunFrames(5);
    EXPECT_EQ(Said(), "");
    Vessel().GetTransform().SetWorldPosition(centre + Vec2F{0, edge - 650});
    RunFrames(5);
    EXPECT_NE(Said(), "");
    Vessel().GetTransform().SetWorldPosition(centre + Vec2F{0, edge + 900});
    RunFrames(5);
    EXPECT_TRUE(State().IsScreenOpen) << "a storylet leads it back";
}

TEST_F(VesselTest, EachShipHasAPartOfItsOwn) {
    const Shared<Quality> hulk = Services.Resolve<IQualityRepository>().Get(200002);
    const Ref<DestroyHelper> before = Vessel().GetInChildren<DestroyHelper>();
    ASSERT_TRUE(before);
    const float speed = Vessel().MaxSpeed;
    Spawn(30);
    EXPECT_NEAR(Angle(), 30, 0.01f);
    const Vec2F place = Position();
    Provider().ChangeShip(hulk);
    RunFrames(2);
    const Ref<DestroyHelper> part = Vessel().GetInChildren<DestroyHelper>();
    EXPECT_EQ(part->Object().Name, "Hulk");
    EXPECT_NEAR(part->GetTransform().WorldAngle(), 30, 0.01f);
    EXPECT_LT(Distance(part->GetTransform().WorldPosition().XY(), place), 1);
    EXPECT_LT(Vessel().MaxSpeed, speed);
    EXPECT_EQ(Vessel().Body->Mass, part->Mass);
    EXPECT_TRUE(Vessel().PrimaryWeapon) << "the guns came over";
    EXPECT_EQ(Provider().GetShipPossessionQuality(), hulk);
}

TEST_F(VesselTest, AShipThatIsNewToTheCaptainComesWhole) {
    const Shared<Quality> packet = Provider().GetShipPossessionQuality();
    const Shared<Quality> hulk = Services.Resolve<IQualityRepository>().Get(200002);
    Captain().SetQualityValue(Known.Hull(), 7);
    for (const auto& [ship, hull] : {std::pair(hulk, 25), {packet, 15}}) {
        Provider().ChangeShip(ship);
        EXPECT_EQ(Level(Known.Hull()), hull);
    }
}

TEST_F(VesselTest, EndsWithItsWorld) {
    const Ref<IPlayerVessel> vessel = Provider().Vessel();
    State().IsSceneTransitionActive.Set(true);
    EXPECT_FALSE(vessel);
    EXPECT_FALSE(Provider().Vessel());
    EXPECT_FALSE(Provider().VesselTransform());
    EXPECT_EQ(Provider().GetVesselAttachState(), VesselAttachState::Free);
    RunFrames(3);
    EXPECT_TRUE(World::Get().FindAll<Camera>().empty());
    Play("down W\ndown Space\nframes 3\n");
}

TEST_F(VesselTest, SceneObjectsCanKeepTheirSizeOnTheScreen) {
    GameObject& sign = World::Get().Create("Sign");
    sign.Add<CameraScaledSceneObject>().Bind();
    Play("tap Left Shift\nframes 400\n");
    EXPECT_NEAR(sign.GetTransform().Scale.X, Camera::Main()->OrthographicSize / Configuration.CameraBaseSize,
                0.01f);
    EXPECT_GT(sign.GetTransform().Scale.X, 1.1f);
}

TEST_F(VesselTest, ItIsSeenBesideThePanelWhateverTheWindowsShape) {
    State().IsMainPanelOpen = true;
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(2560, 1080), std::pair(1024, 768)}) {
        Screen::SetResolution(width, height, false);
        RunSeconds(3);
        const RectF picture = Camera::Main()->PixelArea();
        const float place = Camera::Main()->WorldToScreen(Vessel().GetTransform().WorldPosition()).X;
        EXPECT_NEAR((place - picture.X) / picture.Width, 0.78f, 0.01f) << width;
    }
}

TEST_F(VesselTest, ComparesStatsForTheShipyard) {
    const struct {
        float From, To;
        bool OneDecimal, ZeroText;
        const char* Number;
    } cases[] = {{1, 1.234f, false, false, ">+0.24<"},
                 {1, 0.999f, false, false, ">-0.01<"},
                 {1, 0.71f, false, false, ">-0.29<"},
                 {100000, 100001, false, false, ">+1<"},
                 {0.3f, 0.1f + 0.2f, false, true, "±0"},
                 {0, 0.25f, true, false, ">+0.2<"},
                 {0, 2, true, false, ">+2<"},
                 {2, 2, false, true, "±0"},
                 {2, 2, false, false, ""}};
    for (const auto& [from, to, oneDecimal, zeroText, number] : cases) {
        EXPECT_THAT(PlayerShipAssembler::FormatStatDelta(from, to, oneDecimal, zeroText), HasSubstr(number));
    }
}

}  // namespace
}  // namespace vaylorn
