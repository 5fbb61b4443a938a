#include "engine/audio/AudioSource.h"
#include "ui/Slides.h"
#include "ui/hud/HudTest.h"
#include "ui/hud/instruments/HudMeterView.h"
#include "world/above/IStatusHudPresenter.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {
namespace {

class InstrumentTest : public HudTest {
protected:
    InstrumentTest() { Voyage().Initialise(); }

    IStatusHudPresenter& Hud() { return Services.Resolve<IStatusHudPresenter>(); }
    VesselHeatSupplyTicker& Voyage() { return Services.Resolve<VesselHeatSupplyTicker>(); }
    std::string Value(const std::string& gauge) { return TextOf("GaugeView/Plate/" + gauge + "/Value"); }
    /// How far the gauge is filled.
    float Fill(const std::string& gauge, const std::string& bar = "Fill") {
        return Shown("GaugeView/Plate/" + gauge + "/Bar/" + bar).Get<AnchoredSlide>()->Progress;
    }
};

TEST_F(InstrumentTest, FollowTheVoyage) {
    Hud().Show();
    EXPECT_EQ(Value("Fuel"), "100");
    EXPECT_EQ(Value("Supplies"), "100");
    EXPECT_EQ(Value("Hull"), "15/15");
    EXPECT_EQ(Value("Company/Crew"), "17/17") << "the surgeon has brought two berths";
    const std::string firstDay = TextOf("GaugeView/Plate/Date");

    Voyage().BurnFuel(62.5f);  // a barrel and a quarter
    EXPECT_EQ(Value("Fuel"), "98");
    RunSeconds(0.3f);
    EXPECT_NEAR(Fill("Fuel"), 0.75, 0.01);
    Voyage().ChangeTerror(30);
    EXPECT_EQ(Value("Terror"), "30");
    EXPECT_NEAR(Fill("Terror"), 0.3, 0.01);
    Set(Known().Hull(), 9);
    RunSeconds(0.5f);
    EXPECT_EQ(Value("Hull"), "9/15");
    EXPECT_NEAR(Fill("Hull"), 0.6, 0.01);
    EXPECT_NEAR(Fill("Hull", "Trail"), 1, 0.01) << "what was lost is seen for a while";
    RunSeconds(4);
    EXPECT_NEAR(Fill("Hull", "Trail"), 0.6, 0.01);

    RunFrames(900, 0.1f);  // a day and a half
    EXPECT_NE(TextOf("GaugeView/Plate/Date"), firstDay);
    EXPECT_EQ(Value("Supplies"), "98");
}

TEST_F(InstrumentTest, TellHowMuchMoreTheCrewEats) {
    Hud().Show();
    const GameObject& sign = Shown("GaugeView/Plate/Supplies/More");
    for (const auto& [factor, text] : {std::pair(3.0f, "×3"), std::pair(1.6f, "×2"), std::pair(1.0f, "")}) {
        Voyage().SetConsumptionMultiplier(factor);
        RunFrames();
        EXPECT_EQ(sign.Get<Label>()->Text(), text);
        EXPECT_EQ(sign.IsActive(), factor > 1);
    }
}

TEST_F(InstrumentTest, CountTheReserveWhenSuppliesAreOut) {
    Set(Known().Supplies(), 0);
    Set(Known().ReserveSupplies(), 7);
    Hud().Show();
    EXPECT_EQ(Value("Supplies"), "7");
    Set(Known().Supplies(), 3);
    EXPECT_EQ(Value("Supplies"), "3");
    Set(Known().Supplies(), 0);
    EXPECT_EQ(Value("Supplies"), "7");
}

TEST_F(InstrumentTest, MarkACaptainWhoIsOutOfFuel) {
    Hud().Show();
    EXPECT_EQ(LevelOf(Known().OutOfFuel()), 0);
    Voyage().SpendFuel(200);
    EXPECT_EQ(LevelOf(Known().OutOfFuel()), 1);
    Set(Known().Fuel(), 5);
    EXPECT_EQ(LevelOf(Known().OutOfFuel()), 0);
}

TEST_F(InstrumentTest, NameTheWatersAndTheNearestPlace) {
    Hud().Show();
    EXPECT_EQ(TextOf("GaugeView/Where/Place"), "Nearest place: Tern Landing");
    const Ref<GameObject> place = Shown("GaugeView/Where/Place");
    Hud().OnCellEntered(ChartCell());
    EXPECT_EQ(TextOf("GaugeView/Where/Waters"), "The Home Waters");
    EXPECT_FALSE(place->IsActive());
}

TEST_F(InstrumentTest, LeaveTheStageToTheMainPanel) {
    Hud().Show();
    Flow().SetMainPanelOpen(true);
    RunSeconds(0.5f);
    EXPECT_EQ(AlphaOf("Hud/Element/GaugeView"), 0);
    Flow().SetMainPanelOpen(false);
    RunSeconds(0.5f);
    EXPECT_EQ(AlphaOf("Hud/Element/GaugeView"), 1);
}

TEST_F(InstrumentTest, GoWithTheWorldAndComeWithTheNext) {
    Hud().Show();
    State().IsSceneTransitionActive.Set(true);
    EXPECT_FALSE(Shown("GaugeView").IsActive());
    State().IsSceneTransitionActive.Set(false);
    EXPECT_FALSE(Shown("GaugeView").IsActive());
    Set(Known().Fuel(), 42);
    Hud().Show();
    EXPECT_TRUE(Shown("GaugeView").IsActive());
    EXPECT_EQ(Value("Fuel"), "42");
    EXPECT_EQ(Find("Hud/Element").GetTransform().ChildCount(), 2u);

    Services.Resolve<ICharacterProvider>().SetCurrent(nullptr);
    Hud().Show();
    Hud().SpecialSlotRefreshed();
}

TEST_F(InstrumentTest, ShowWhatASuddenLossTook) {
    Hud().Show();
    Captain().FuelFraction = 0.8f;
    Voyage().SpendFuel(0);
    RunSeconds(0.3f);
    Hud().LateralPuff();
    Voyage().SpendFuel(0.3f);
    RunSeconds(0.5f);
    EXPECT_NEAR(Fill("Fuel"), 0.5, 0.01);
    EXPECT_NEAR(Fill("Fuel", "Trail"), 0.8, 0.01);
    Hud().LateralPuff();
    EXPECT_NEAR(Fill("Fuel", "Trail"), 0.8, 0.01) << "the smaller loss is seen in the larger one";
    Voyage().SpendFuel(0.6f);
    EXPECT_EQ(Fill("Fuel", "Trail"), 1) << "another barrel was opened";
    RunSeconds(7);
    EXPECT_EQ(Fill("Fuel", "Trail"), 0);
}

class HeatTest : public InstrumentTest {
protected:
    HeatTest() { Hud().Show(); }
    HudMeterView& Meter() { return *Shown("HudMeterView").Get<HudMeterView>(); }
    bool Sounds(const std::string& loop) {
        return Shown("HudMeterView/" + loop).Get<AudioSource>()->IsPlaying();
    }
    float Bar(const std::string& layer) {
        return Shown("HudMeterView/Bar/" + layer).Get<Image>()->FillAmount();
    }
};

TEST_F(HeatTest, RisesAtOnceAndFallsGently) {
    Voyage().AddHeat(60, false);
    RunFrames();
    EXPECT_NEAR(Bar("Outer"), 0.6, 0.01);
    EXPECT_FALSE(Sounds("AlarmLoop"));
    Voyage().AddHeat(20, false);
    RunFrames();
    EXPECT_TRUE(Sounds("AlarmLoop"));
    State().IsScreenOpen.Set(true);
    RunFrames();
    EXPECT_FALSE(Sounds("AlarmLoop")) << "nobody could read with that";
    State().IsScreenOpen.Set(false);
    Captain().SetHeat(0);
    RunFrames();
    EXPECT_GT(Bar("Outer"), 0.6);
    RunSeconds(1);
    EXPECT_NEAR(Bar("Outer"), 0, 0.01);
    EXPECT_FALSE(Sounds("AlarmLoop")) << "also when nobody tells of heat any more";
}

TEST_F(HeatTest, SoundsAnotherAlarmWhileTheEngineIsOverheated) {
    Voyage().AddHeat(100, false);
    RunSeconds(0.1f);
    EXPECT_TRUE(Sounds("PeakLoop"));
    EXPECT_GT(AlphaOf("Hud/Element/HudMeterView/Peak"), 0);
    Captain().SetHeat(90);
    RunSeconds(3);
    EXPECT_FALSE(Sounds("PeakLoop"));
    EXPECT_EQ(AlphaOf("Hud/Element/HudMeterView/Peak"), 0);
}

TEST_F(HeatTest, TellsWhatOverdriveWillAdd) {
    Voyage().AddHeat(20, false);
    Hud().ChargeStarted(0.5f);
    Hud().SetBoostLevel(0.4f);
    RunFrames();
    EXPECT_NEAR(Bar("Inner"), 0.2, 0.01);
    EXPECT_NEAR(Bar("Outer"), 0.4, 0.02);
    Hud().OverdriveEngaged();
    RunFrames();
    EXPECT_NEAR(Bar("Inner"), 0.5, 0.01);
    Hud().WindDownStarted();
    RunFrames();
    EXPECT_NEAR(Bar("Inner"), 0.3, 0.01);
}

}  // namespace
}  // namespace vaylorn
