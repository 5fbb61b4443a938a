#include "ui/PanelModeSwitcher.h"
#include "ui/hud/HudTest.h"
#include "world/above/IHudButtonBarPresenter.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {
namespace {

/// One of the ship's screens, open or closed.
class FakeTab final : public Tracked, public IScreenPresenter {
public:
    explicit FakeTab(int32_t id) : _id(id), _label("Tab") {}

    bool IsOpen() const override { return _isOpen; }
    int32_t Id() const override { return _id; }
    const std::string& Label() const override { return _label; }
    void Open() override { _isOpen = true; }
    void OpenOrClose() override { _isOpen = !_isOpen; }
    void GiveUpFocus() override {}
    void AttachSwitcher(PanelModeSwitcher&) override {}
    void Dismiss() override { _isOpen = false; }
    void Close() override { _isOpen = false; }
    void CloseQuietly() override { _isOpen = false; }
    void RefreshIfOpen() override {}

private:
    const int32_t _id;
    const std::string _label;
    bool _isOpen = false;
};

class ShipScreensTest : public HudTest {
protected:
    ShipScreensTest()
        : Switcher({Ref<IScreenPresenter>(Tabs[0]), Ref<IScreenPresenter>(Tabs[1]),
                    Ref<IScreenPresenter>(Tabs[2]), Ref<IScreenPresenter>(Tabs[3])},
                   Flow(), Services.Resolve<IInputDeviceService>(), Services.Resolve<IScreenStack>(),
                   State()) {
        Services.BindInstance(Switcher);
        Services.BindInstance(Upgrades).As<IUpgradeScreenService>();
    }

    IHudButtonBarPresenter& Bar() { return Services.Resolve<IHudButtonBarPresenter>(); }
    GameObject& ButtonOf(const std::string& name) { return Shown("InputHintsView/" + name); }
    void Click(const std::string& name) {
        RunFrames();
        const RectTransform& rect = *ButtonOf(name).Get<RectTransform>();
        const Vec3F middle = rect.ToWorld().Apply(rect.Rect().Center());
        Play("click " + std::to_string(int(middle.X)) + " " + std::to_string(int(middle.Y)) + "\n");
    }

    std::array<FakeTab, 4> Tabs = {FakeTab(0), FakeTab(1), FakeTab(2), FakeTab(3)};
    PanelModeSwitcher Switcher;
    FakeUpgrades Upgrades;
};

TEST_F(ShipScreensTest, OpenWithAClickOrAKey) {
    Bar().Show();
    const struct {
        const char* Button;
        const char* Key;
        int Tab;
    } ways[] = {{"Outfitting", "1", 0}, {"Character", "2", 1}, {"Journal", "3", 2}, {"Hold", "4", 3}};
    for (const auto& [button, key, tab] : ways) {
        SCOPED_TRACE(button);
        Click(button);
        EXPECT_TRUE(Tabs[tab].IsOpen());
        Play(std::string("tap ") + key + "\n");
        EXPECT_FALSE(Tabs[tab].IsOpen());
    }
    State().IsBannerShown = true;
    Play("tap 1\n");
    EXPECT_FALSE(Tabs[0].IsOpen()) << "a banner holds the keys";
    Click("Outfitting");
    EXPECT_TRUE(Tabs[0].IsOpen()) << "but not the mouse";
    EXPECT_FALSE(ButtonOf("Report").Get<Button>()->IsInteractable()) << "there is nothing to open";
}

TEST_F(ShipScreensTest, KeepTheGunsFromClicksOnThem) {
    Bar().Show();
    Play("point 600 300\n");
    EXPECT_FALSE(State().IsPointerOverUi);
    Click("Journal");
    EXPECT_TRUE(State().IsPointerOverUi);
    Play("point 600 300\n");
    EXPECT_FALSE(State().IsPointerOverUi);
}

TEST_F(ShipScreensTest, WaitForTheStoryToEnd) {
    Bar().Show();
    State().IsInStorylet.Set(true);
    Click("Journal");
    Play("tap 3\n");
    EXPECT_FALSE(Tabs[2].IsOpen());
    State().IsInStorylet.Set(false);
    Click("Journal");
    EXPECT_TRUE(Tabs[2].IsOpen());
}

TEST_F(ShipScreensTest, LeaveTheButtonsToTheMouse) {
    Bar().Show();
    UseGamepad();
    EXPECT_FALSE(Shown("InputHintsView").IsActive());
    UseGamepad(false);
    EXPECT_TRUE(Shown("InputHintsView").IsActive());
    State().IsSceneTransitionActive.Set(true);
    RunFrames();
    EXPECT_EQ(Find("Hud/Element").GetTransform().ChildCount(), 0u);
    Bar().AddToBadge(1);
    Bar().SetHintsHidden(true);
}

TEST_F(ShipScreensTest, CountWhatIsNewOnTheChart) {
    Bar().Show();
    const GameObject& badge = ButtonOf("Chart/Badge");
    EXPECT_FALSE(badge.IsActive());
    Bar().AddToBadge(2);
    Bar().AddToBadge(3);
    EXPECT_EQ(TextOf("InputHintsView/Chart/Badge/Text"), "5");
    Bar().ShowBadge(0);
    EXPECT_FALSE(badge.IsActive());
}

TEST_F(ShipScreensTest, TellOfFittingsThatAreBeyondTheCaptain) {
    Bar().Show();
    EXPECT_FALSE(ButtonOf("Outfitting/Beyond").IsActive());
    EXPECT_FALSE(State().IsOverdriveBlocked);
    for (const int32_t kind : {EquipmentSlot::SpecialItem, EquipmentSlot::AnyWeapon}) {
        const auto slot = MakeShared<EquipmentSlot>(kind, 0);
        slot->Item = Assets::Load<IEquippableItem>("prefabs/items/DeckCannon");
        Captain().EquipmentSlots = List<Shared<EquipmentSlot>>({slot});
        Services.Resolve<IGameEventSink>().OnSlotChanged(slot);
        EXPECT_TRUE(ButtonOf("Outfitting/Beyond").IsActive());
        EXPECT_EQ(State().IsOverdriveBlocked, kind == EquipmentSlot::AnyWeapon);
    }
    Set(Known().Gunnery(), 120);
    EXPECT_FALSE(ButtonOf("Outfitting/Beyond").IsActive());
    EXPECT_FALSE(State().IsOverdriveBlocked) << "the skill was reached";
    Set(Known().Gunnery(), 119);
    EXPECT_TRUE(State().IsOverdriveBlocked);
}

TEST_F(ShipScreensTest, OfferPromotionsToACaptainWhoTookOver) {
    State().IsFirstUpgradeDue = true;
    Set(Known().Rank(), 3);
    State().IsRegionLoading.Set(true);
    State().IsVesselDocked.Set(true);
    Bar().Show();
    EXPECT_FALSE(State().IsFirstUpgradeDue);
    State().IsRegionLoading.Set(false);
    EXPECT_EQ(Upgrades.Opened, 0) << "not in port";
    State().IsVesselDocked.Set(false);
    EXPECT_EQ(Upgrades.Opened, 1);
    EXPECT_TRUE(State().IsScreenOpen);
    State().IsVesselDocked.Set(true);
    State().IsVesselDocked.Set(false);
    EXPECT_EQ(Upgrades.Opened, 1);
}

class QuickMenuTest : public ShipScreensTest {
protected:
    QuickMenuTest() {
        Play("connect\n");
        UseGamepad();
        Bar().Show();
        RunFrames(2);
    }
    bool IsOpen() { return Find("QuickMenuRoot/RadialMenuView/Menu").IsActive(); }
};

TEST_F(QuickMenuTest, OpensWhatTheStickPointsAt) {
    Play("tap Right Stick Button\nframes 2\n");
    EXPECT_TRUE(IsOpen());
    EXPECT_TRUE(State().IsRadialMenuOpen && State().IsDialogOpen);
    EXPECT_EQ(Time::Scale(), 0);
    // The third of five lies at the bottom. The hand trembles, and ends just beyond its border.
    Play("set Right Stick Y -1\nframes 10\nset Right Stick X 0.616\nset Right Stick Y -0.788\nframes 2\n");
    Play("tap Right Stick Button\nset Right Stick X 0\nset Right Stick Y 0\n");
    EXPECT_TRUE(Tabs[2].IsOpen());
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(State().IsRadialMenuOpen || State().IsDialogOpen);
}

TEST_F(QuickMenuTest, ClosesAndLetsTheGameGoOn) {
    for (const char* way : {"tap B Button\n", "tap Right Stick Button\n"}) {
        Play("tap Right Stick Button\nframes 2\n");
        ASSERT_TRUE(IsOpen());
        Play(way);
        EXPECT_FALSE(IsOpen()) << way;
        RunSeconds(0.3f);
        EXPECT_EQ(Time::Scale(), 1);
        EXPECT_FALSE(State().IsScreenOpen);
    }
}

TEST_F(QuickMenuTest, StaysAwayWhileSomethingElseIsOpen) {
    State().IsChartOpen.Set(true);
    Play("tap Right Stick Button\n");
    EXPECT_FALSE(IsOpen());
    State().IsChartOpen.Set(false);
    Play("tap Right Stick Button\n");
    EXPECT_TRUE(IsOpen());
    UseGamepad(false);
    EXPECT_FALSE(IsOpen());
}

TEST_F(QuickMenuTest, LeavesAGameThatWasHeldAlready) {
    State().IsScreenOpen.Set(true);
    Play("tap Right Stick Button\nframes 2\ntap B Button\n");
    RunSeconds(0.3f);
    EXPECT_TRUE(State().IsScreenOpen);
    EXPECT_EQ(Time::Scale(), 0);
}

}  // namespace
}  // namespace vaylorn
