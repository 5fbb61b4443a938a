#include "engine/ui/CanvasGroup.h"
#include "presentation/runtime/ReferencePoint.h"
#include "regions/RegionsTest.h"
#include "rules/KnownQualities.h"
#include "ui/above/IOutcomeHooks.h"
#include "world/above/IActivationGate.h"

namespace vaylorn {
namespace {

class JourneyTest : public RegionsTest {
protected:
    /// What an outcome of the story asks for.
    void Follow(const std::string& command) {
        auto& hooks = Services.Resolve<IOutcomeHooks>();
        hooks.SetCommand(command);
        if (const IOutcomeHooks::Action action = hooks.SecondaryAction()) action();
    }
    /// In scenes, and neither switched off nor faded away.
    static std::set<std::string> WhatIsThere() {
        std::set<std::string> paths;
        for (const Ref<Transform>& object : World::Get().FindAll<Transform>()) {
            const Ref<CanvasGroup> group = object->Object().GetInParents<CanvasGroup>();
            const bool isFaded = group && group->Alpha() == 0;
            if (!isFaded && !object->Object().GetScene()->Name.empty()) paths.insert(object->Object().Path());
        }
        return paths;
    }
};

TEST_F(JourneyTest, FromTheTitleThroughTwoRegionsAndBack) {
    const std::set<std::string> before = WhatIsThere();

    Play(
        "click New game\nwait 90 object With heirs\nframes 40\nclick With heirs\nwait 90 object "
        "Confirm\nframes 3\n"
        "click Confirm\n");
    ASSERT_TRUE(WaitForRegion());
    EXPECT_TRUE(State().IsPrologue);
    EXPECT_TRUE(World::Get().FindScene("Prologue"));

    Follow("EnterWorld");
    ASSERT_TRUE(WaitForRegion());
    MakeCaptain();
    EXPECT_FALSE(State().IsPrologue);
    EXPECT_FALSE(State().IsArrivalPending);
    EXPECT_FALSE(World::Get().FindScene("Prologue"));
    EXPECT_EQ(World::Get().FindAll<SceneMarker>(true).size(), 6u);

    const Ref<DockPoint> dock = Place("Port")->DockPoints.at(0);
    Vessels().VesselTransform()->SetWorldAngle(0);
    MoveVessel(dock->GetTransform().TransformPoint({0, -150, 0}).XY());
    EXPECT_LT(Distance(ReferencePoint::Position.XY(), VesselPosition()), 10)
        << "distances are measured from it";
    EXPECT_FLOAT_EQ(Characters().Current()->FuelRateFactor, 1) << "the first ship burns fuel as usual";
    Play("tap F\n");
    ASSERT_TRUE(WaitFor([this] { return State().IsVesselDocked.Get(); }));
    EXPECT_EQ(Charts().CurrentSceneName, "Port");
    EXPECT_EQ(Charts().SecondSceneName, "Port");
    EXPECT_EQ(Characters().Current()->CurrentContext->Id, 107259);
    // The port's screen closes, and the vessel casts off.
    Play("frames 60\ntap Escape\nframes 60\ntap F\n");
    EXPECT_FALSE(State().IsVesselDocked);
    EXPECT_EQ(Characters().Current()->CurrentContext->Id, 106858);

    Follow("ThroughGate,R3");
    ASSERT_TRUE(WaitForRegion());
    RunSeconds(2);
    EXPECT_EQ(Charts().CurrentRegionKey, "R3");
    EXPECT_FALSE(State().IsVesselObjectAttached);
    EXPECT_TRUE(Place("FarPort"));
    EXPECT_FALSE(Place("Port"));
    EXPECT_FALSE(World::Get().FindScene("R0"));

    Play(
        "tap Escape\nwait 60 object Leave without saving\nframes 10\nclick Leave without saving\nframes 20\n"
        "click Yes\nwait 600 object Quit\nframes 200\n");
    EXPECT_FALSE(Vessels().VesselTransform());
    EXPECT_FALSE(State().IsVesselDocked);
    EXPECT_FALSE(Services.Resolve<IActivationGate>().IsOpen());
    for (const std::string& path : WhatIsThere())
        EXPECT_TRUE(before.contains(path)) << path << " was left behind";

    // The arrival was stored, with the port where a vessel lies.
    Play("click Continue\n");
    ASSERT_TRUE(WaitForRegion());
    ASSERT_TRUE(WaitFor([this] { return State().IsVesselDocked.Get(); }));
    EXPECT_LT(
        Distance(VesselPosition(), Place("FarPort")->DockPoints.at(0)->GetTransform().WorldPosition().XY()),
        10);
    EXPECT_FALSE(Characters().Current()->ResumeAtMarker);
}

TEST_F(JourneyTest, ClosingTheWindowInPortLosesNothing) {
    EnterWorld();
    const Ref<DockPoint> dock = Place("Port")->DockPoints.at(0);
    const auto acrossTheJetty = [&](float x) { return dock->GetTransform().TransformPoint({x, 0, 0}).XY(); };
    MoveVessel(acrossTheJetty(-240));
    const auto closeWindowWith = [this](int32_t money) {
        Characters().Current()->SetQualityValue(Services.Resolve<IKnownQualities>().Money(), money);
        Application::Closing().Send();
        return Characters().LoadLatestCharacter()->GetEffectiveLevelByKey(IKnownQualities::MoneyId);
    };
    dock->Berths.emplace_back();
    {
        const LogCapture log;
        Play("tap F\nframes 30\n");
        EXPECT_THAT(log.Text(), testing::HasSubstr("empty reference"));
    }
    dock->Berths.pop_back();
    Play("tap F\nframes 30\n");
    EXPECT_EQ(closeWindowWith(700), 700) << "on the way to the jetty";
    Play("frames 60\n");
    EXPECT_LT(Distance(VesselPosition(), acrossTheJetty(-200)), 1) << "it stays on its side of the jetty";
    EXPECT_EQ(closeWindowWith(701), 701);
    Play("click The Patience\nframes 90\nclick Buy the old pilot a drink\nframes 120\n");
    EXPECT_TRUE(State().IsInStorylet);
    EXPECT_EQ(closeWindowWith(702), 702) << "the outcome has been read";
    Play("click Go on\nframes 60\ntap Escape\nframes 60\ntap F\nframes 60\n");
    EXPECT_FALSE(State().IsVesselDocked);
    EXPECT_EQ(closeWindowWith(703), 702) << "at sea nothing is stored";
    Services.Resolve<IVesselProvider>().Vessel()->Attach(nullptr, nullptr);
    EXPECT_EQ(closeWindowWith(704), 704) << "a mooring is as good as a port";
    Charts().CurrentSceneName = "Mooring";
    Services.Resolve<IVesselProvider>().Vessel()->StoreVoyage();
    EXPECT_EQ(Charts().CurrentSceneName, "Mooring") << "a tale that ends there leads to no roads";
    Play("tap Escape\nframes 10\nclick Save and leave\nframes 20\nclick Yes\nframes 30\n");
    EXPECT_EQ(closeWindowWith(705), 704) << "the picture darkens, and she has been left";
}

TEST_F(JourneyTest, AStoryThatLeadsAwayStillDoesAfterARestart) {
    EnterWorld();
    const LogCapture log;
    PlayVoyage(
        "grant 134260 1\nplay @dock-at-home\nstory 316200\nframes 90\nclick Think of stepping down\n"
        "frames 150\nclick Make the bed, and write \"Yours\"\nwait 300 object Hand her over\nframes 60\n");
    Application::Closing().Send();
    PlayVoyage(
        "play @leave-without-saving\nclick Continue\nwait 900 object Hand her over\nframes 120\n"
        "grant Crowns 705\nclick Hand her over\nwait 900 text leaves you\n");
    EXPECT_EQ(Characters().LoadLatestCharacter()->GetEffectiveLevelByKey(IKnownQualities::MoneyId), 705)
        << "nobody has signed for the heir yet";
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("steps:")));
}

TEST_F(JourneyTest, GoesOnThroughAGateWhenItCannotBeSavedAndSaysSo) {
    EnterWorld();
    const std::filesystem::path session = User.Path / "storage/sessions" / Characters().Current()->SessionKey;
    std::filesystem::remove_all(session);
    std::ofstream(session) << "in the way";

    const LogCapture log;
    PlayVoyage("grant Quiet Watch 1\nplay @gate-at-home\nplay @to-the-slack\n");
    Play("wait 1 text could not be saved\nframes 40\ntap Return\n");
    Play("wait 60 no flag IsDialogOpen\nwait 1 no flag IsPaused\n");
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("steps:")));
}

}  // namespace
}  // namespace vaylorn
