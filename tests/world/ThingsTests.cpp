#include "world/ThingsTest.h"

#include "presentation/runtime/StaggeredActivator.h"
#include "support/OpenGate.h"
#include "ui/widgets/QualityRowView.h"
#include "world/things/ExplorationMarker.h"
#include "world/things/SceneMarker.h"
#include "world/things/TriggerZone.h"
#include "world/things/docks/DockFirstApproachTrigger.h"
#include "world/things/docks/DockParticleTrigger.h"
#include "world/things/messages/BoxTriggerAnimator.h"
#include "world/things/messages/DatedTextPopupTrigger.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class DockTest : public ThingsTest {
protected:
    DockTest() {
        GameObject& port = Place("Port");
        Dock = port.GetInChildren<DockPoint>();
        Berth = Dock->GetTransform().WorldPosition().XY();
    }
    Ref<DockPoint> Dock;
    Vec2F Berth;
};

TEST_F(DockTest, TheVesselDocksWhileItLiesAlongTheDock) {
    const struct {
        float Heading;
        bool IsAligned;
    } cases[] = {{0, true}, {70, true}, {80, false}, {90, false}, {150, true}, {190, true}};
    for (const auto& [heading, isAligned] : cases) {
        SailTo(Berth, heading);
        EXPECT_EQ(Prompts().empty(), !isAligned) << heading;
    }
    SailTo(Berth, 90);
    Press("F");
    EXPECT_FALSE(State().IsVesselDocked);

    SailTo(Berth);
    EXPECT_THAT(Prompts(), ElementsAre("[F] Dock"));
    Press("F");
    EXPECT_TRUE(State().IsVesselDocked);
    EXPECT_TRUE(Dock->Discovered);
    EXPECT_THAT(Prompts(), ElementsAre("[F] Cast off", "[V] Go ashore"));
    Press("W");
    EXPECT_FALSE(State().IsVesselDocked);
    EXPECT_THAT(Prompts(), ElementsAre("[F] Dock"));
    SailTo({-5000, 0});
    EXPECT_THAT(Prompts(), IsEmpty());
    Press("F");
    EXPECT_FALSE(State().IsVesselDocked);
}

TEST_F(DockTest, NothingDocksWhileSomethingElseGoesOn) {
    SailTo(Berth);
    State().IsOverdriveMode = true;
    RunFrames(2);
    EXPECT_THAT(Prompts(), IsEmpty());
    Press("F");
    EXPECT_FALSE(State().IsVesselDocked);
    State().IsOverdriveMode = false;

    // After an exchange of ships the first step only lets go of the new one.
    State().IsExchangePending = true;
    Dock->ForceDock();
    EXPECT_FALSE(State().IsVesselDocked);
    RunFrames(2);
    EXPECT_FALSE(State().IsExchangePending);

    World::Get().Destroy(Ship().Object());
    RunFrames(3);
    EXPECT_THAT(Prompts(), IsEmpty());
}

TEST_F(DockTest, NobodyCastsOffBelowAQuestion) {
    SailTo(Berth);
    Press("F");
    State().IsDialogOpen = true;
    for (const char* key : {"W", "Left Shift", "F"}) {
        Press(key);
        EXPECT_TRUE(State().IsVesselDocked) << key;
    }
    State().IsDialogOpen = false;
    Press("W");
    EXPECT_FALSE(State().IsVesselDocked);
}

TEST_F(DockTest, ACharacterThatWasStoredInPortLiesThereAgain) {
    EXPECT_TRUE(Dock->Call("RequestApproach", {})) << "scenes can ask for it, too";
    SailTo(Berth, 90);
    EXPECT_TRUE(State().IsVesselDocked);
    Press("F");
    EXPECT_FALSE(State().IsVesselDocked);
}

TEST_F(DockTest, TheFirstSightOfAPortGivesHeart) {
    Captain().ChartSet->CurrentRegionKey = "R0";
    Captain().SetQualityValue(Known.Terror(), 60);
    SailTo({0, -900});
    EXPECT_EQ(Level(Known.Terror()), 40);
    EXPECT_EQ(Level(Known.QuaysVisited()), 1);
    RunSeconds(1);
    EXPECT_EQ(Messages().size(), 1u);
    const auto shown = Services.Resolve<ITutorialTriggers>().GetShownTutorials();
    EXPECT_TRUE(
        std::ranges::any_of(shown, [](const auto& tutorial) { return tutorial->NeedsFirstApproach; }));

    SailTo({-5000, 0});
    SailTo({0, -900});
    EXPECT_EQ(Level(Known.Terror()), 40) << "once for each port";
}

TEST_F(DockTest, AnAuthorIsToldWhatAFirstSightNeeds) {
    const LogCapture log;
    PlaceNew<DockFirstApproachTrigger>();
    EXPECT_THAT(log.Text(), testing::AllOf(testing::HasSubstr("You must attach the PortBehaviour script"),
                                           testing::HasSubstr("You must attach an Ambient Message asset")));
}

TEST_F(DockTest, GullsFlyUpWhenSomebodyComes) {
    const Ref<ParticleSystem> gulls = World::Get().FindFirst<ParticleSystem>();
    SailTo(Berth);
    EXPECT_TRUE(gulls->IsEmitting());
    RunSeconds(7);
    SailTo({-5000, 0});
    SailTo(Berth);
    EXPECT_TRUE(gulls->IsStopped());
    Dock->Get<DockParticleTrigger>()->Reset();
    SailTo({-5000, 0});
    SailTo(Berth);
    EXPECT_TRUE(gulls->IsEmitting());
}

class DiscoveryTest : public ThingsTest {
protected:
    IPropInteractionService& Props() { return Sea.Resolve<IPropInteractionService>(); }
};

TEST_F(DiscoveryTest, ACrateIsHauledAboardAndGivesWhatItHolds) {
    const Ref<GameObject> crate = Place("Crate");
    Captain().SetQualityValue(Known.MostHull(), 10);
    Captain().SetQualityValue(Known.Hull(), 8);
    crate->Get<Discovery>()->RewardEntries = {};
    PropRewardEntry planks;
    planks.Weight = 1;
    planks.Grants.resize(1);
    planks.Grants[0].QualityId = 131237;
    planks.Grants[0].Amount = 5;
    planks.FollowUpMessage = "Good planks.";
    crate->Get<Discovery>()->RewardEntries.push_back(planks);

    SailTo({50, 0});
    EXPECT_THAT(Prompts(), ElementsAre("[F] Haul it aboard"));
    Props().Interact(false);
    EXPECT_FALSE(crate);
    EXPECT_EQ(Level(Known.Hull()), 10) << "no more than the hull can take";
    EXPECT_THAT(Ship().Feedback, ElementsAre(2));
    RunSeconds(1);
    EXPECT_THAT(Messages(), ElementsAre(testing::HasSubstr("Good planks.")));
    EXPECT_THAT(Prompts(), IsEmpty());
}

TEST_F(DiscoveryTest, AThingOpensItsStoryletAndThenGivesItsReward) {
    Discovery& chest = PlaceNew<Discovery>([](Discovery& thing) {
        thing.EventId = 300720;
        thing.Label = "Open the chest";
        thing.Requirements = {{132088, 3, std::nullopt}};
        thing.RewardEntries.resize(1);
        thing.RewardEntries[0].Weight = 1;
        thing.RewardEntries[0].Grants.resize(1);
        thing.RewardEntries[0].Grants[0].QualityId = 140391;
        thing.RewardEntries[0].Grants[0].Amount = 2;
    });
    Captain().SetQualityValue(Known.Supplies(), 0);
    const int32_t fuel = Level(Known.Fuel());
    SailTo({0, 0});
    Props().Interact(false);
    EXPECT_THAT(Book.Storylets, IsEmpty()) << "nobody goes down there without supplies";
    EXPECT_FALSE(chest.Used);

    Captain().SetQualityValue(Known.Supplies(), 3);
    State().IsOverdriveMode = true;
    Props().Interact(false);
    EXPECT_THAT(Book.Storylets, IsEmpty());
    State().IsOverdriveMode = false;
    Props().Interact(false);
    EXPECT_THAT(Book.Storylets, ElementsAre(300720));
    State().IsScreenOpen.Set(true);
    RunFrames(10);
    EXPECT_EQ(Level(Known.Fuel()), fuel);
    State().IsScreenOpen.Set(false);
    RunFrames(2);
    EXPECT_EQ(Level(Known.Fuel()), fuel + 2);

    SailTo({-5000, 0});
    SailTo({0, 0});
    EXPECT_THAT(Prompts(), IsEmpty()) << "it was used";
}

TEST_F(DiscoveryTest, ASignSaysHowMuchItTakes) {
    PlaceNew<Discovery>([](Discovery& thing) {
        thing.Requirements = {{132088, 3, 20}, {140391, std::nullopt, 5}, {131137, 1, std::nullopt}};
    });
    Captain().SetQualityValue(Known.Supplies(), 0);
    Captain().SetQualityValue(Known.Fuel(), 9);
    Captain().SetQualityValue(Known.Money(), 1);
    SailTo({0, 0});
    std::vector<std::string> figures;
    for (const Ref<QualityRowView>& row : World::Get().FindAll<QualityRowView>())
        figures.push_back(row->GetTransform().FindChild("Level")->Get<Label>()->Text());
    EXPECT_THAT(figures, ElementsAre("3", "5"));
}

TEST_F(DiscoveryTest, TheNewestThingInReachIsOffered) {
    PlaceNew<Discovery>([](Discovery& thing) { thing.Label = "Old"; });
    SailTo({0, 0});
    const Ref<Discovery> second = PlaceNew<Discovery>([](Discovery& thing) { thing.Label = "New"; });
    RunFrames(2);
    EXPECT_THAT(Prompts(), ElementsAre("[F] New"));
    Props().HidePrompt();
    Props().RefreshPrompt();
    EXPECT_THAT(Prompts(), ElementsAre("[F] New"));
    World::Get().Destroy(second->Object());
    RunFrames(2);
    EXPECT_THAT(Prompts(), ElementsAre("[F] Old"));
}

TEST_F(DiscoveryTest, TheVesselLiesAtAThingAndLeavesIt) {
    PlaceNew<Discovery>([](Discovery& thing) {
        thing.Content = thing.Object();
        thing.Repeatable = true;
        thing.EventId = 300700;
        thing.LocationKey = "Buoy";
    });
    SailTo({0, 0});
    EXPECT_THAT(Prompts(), ElementsAre("[F] Lie alongside"));
    Props().Interact(false);
    EXPECT_EQ(Ship().State, VesselAttachState::Attached);
    EXPECT_THAT(Book.Storylets, ElementsAre(300700));
    EXPECT_EQ(Captain().ChartSet->CurrentSceneName, "Buoy");
    Ship().WhenOpen();
    EXPECT_THAT(Prompts(), ElementsAre("[F] Cast off"));
    Props().Interact(false);
    EXPECT_EQ(Ship().State, VesselAttachState::Free);

    SailTo({-5000, 0});
    SailTo({0, 0});
    EXPECT_THAT(Prompts(), testing::IsEmpty()) << "only what stays active is offered again";
}

TEST_F(DiscoveryTest, LootIsGoneAfterItsTimeOrWhenTheVesselHasLeft) {
    const auto drop = [](int32_t days) {
        return Ref<Discovery>(PlaceNew<Discovery>([days](Discovery& thing) {
            thing.InteractionType = InteractionKind::Loot;
            thing.DespawnTicks = days;
        }));
    };
    const Ref<Discovery> days = drop(3);
    const Ref<Discovery> lasting = drop(-1);
    for (int i = 0; i < 179; ++i) Clock.Beat.Send();
    RunSeconds(0.3f);
    EXPECT_TRUE(days);
    Clock.Beat.Send();
    RunSeconds(0.3f);
    EXPECT_FALSE(days);
    EXPECT_TRUE(lasting) << "nobody has been near yet";

    SailTo({500, 0});
    RunSeconds(0.3f);
    EXPECT_TRUE(lasting);
    SailTo({5000, 0});
    RunSeconds(0.3f);
    EXPECT_FALSE(lasting);
}

class ZoneTest : public ThingsTest {
protected:
    static void Speak(TriggerZone& zone) {
        zone.EntranceMessages.resize(1);
        zone.EntranceMessages[0].Variants.resize(1);
        zone.EntranceMessages[0].Variants[0].Lines = {"Bad water."};
    }
};

TEST_F(ZoneTest, AZoneWorksOnTerrorForItsTime) {
    PlaceNew<TriggerZone>([](TriggerZone& zone) {
        zone.TerrorMode = ZoneTerror::Rising;
        zone.TerrorDuration = 2;
    });
    SailTo({0, 0});
    EXPECT_THAT(Ship().Zones, ElementsAre(3));
    SailTo({-5000, 0});
    RunSeconds(3);
    EXPECT_THAT(Ship().Zones, ElementsAre(3, -1));
    SailTo({0, 0});
    RunSeconds(2.5f);
    EXPECT_THAT(Ship().Zones, ElementsAre(3, -1, 3, 0));
}

TEST_F(ZoneTest, AZoneGreetsTheVesselWhenTheRegionIsReady) {
    PlaceNew<TriggerZone>(Speak);
    StaggeredActivator::ActivationDone = false;
    SailTo({0, 0});
    RunSeconds(1);
    EXPECT_THAT(Messages(), IsEmpty());
    StaggeredActivator::ActivationDone = true;
    RunSeconds(1);
    EXPECT_EQ(Messages().size(), 1u);
    SailTo({-5000, 0});
    SailTo({0, 0});
    RunSeconds(1);
    EXPECT_EQ(Messages().size(), 1u) << "the first one is still there";
    RunSeconds(25);
    EXPECT_THAT(Messages(), IsEmpty());
    SailTo({-5000, 0});
    SailTo({0, 0});
    RunSeconds(1);
    EXPECT_EQ(Messages().size(), 1u);
}

class MessageTest : public ThingsTest {
protected:
    IMessageService& Queue() { return Sea.Resolve<IMessageService>(); }
};

TEST_F(MessageTest, MessagesFollowOneAnother) {
    Queue().Initialise();
    EXPECT_TRUE(Queue().Show({"", "A gull."}, true));
    EXPECT_FALSE(Queue().Show({"Another gull."}, true)) << "one in a frame";
    RunSeconds(1);
    EXPECT_THAT(Messages(), ElementsAre("A gull.", "Another gull."));
    RunSeconds(25);

    Queue().Show({"Land.", "No. Cloud."});
    RunSeconds(10);
    EXPECT_THAT(Messages(), ElementsAre("On the 14th of March: Land."));
    RunSeconds(9);
    EXPECT_THAT(Messages(), testing::Contains(testing::HasSubstr("No. Cloud.")));
    RunSeconds(25);
    EXPECT_THAT(Messages(), IsEmpty());
}

TEST_F(MessageTest, WhatWaitsInARegionIsNotSaidInTheNext) {
    Queue().Initialise();
    Queue().Show({"Little fuel."});
    Queue().Show({"Little food."});
    State().IsRegionLoading.Set(true);
    RunSeconds(1);
    EXPECT_THAT(Messages(), IsEmpty());
    State().IsRegionLoading.Set(false);
    Queue().Show({"A gull."}, true);
    RunSeconds(1);
    EXPECT_THAT(Messages(), ElementsAre("A gull."));
}

TEST_F(MessageTest, AMessageFindsItsPlaceOrWaits) {
    const auto wall = [](Vec2F place) {
        GameObject& object = World::Get().Create("Wall");
        object.GetTransform().Position = place;
        object.Add<BoxCollider>().Size = {200, 200};
        return Ref<GameObject>(object);
    };
    SailTo({0, 0});
    const std::array walls = {wall({0, 300}), wall({300, 0}), wall({-300, 0})};
    EXPECT_FALSE(Queue().Show({"Dropped."}));
    Queue().Show({"Waits.", "Too."});
    RunSeconds(1);
    EXPECT_THAT(Messages(), IsEmpty());
    World::Get().Destroy(*walls[1]);
    RunSeconds(1);
    ASSERT_EQ(Messages().size(), 1u);
    const Ref<WorldTextPopup> popup = World::Get().FindFirst<WorldTextPopup>();
    EXPECT_EQ(popup->GetTransform().WorldPosition(), Vec3F(300, 0));

    State().IsSceneTransitionActive.Set(true);
    RunFrames(2);
    EXPECT_FALSE(popup);
}

TEST_F(MessageTest, MessagesKeepClearOfEachOtherAndOfTheInstruments) {
    const std::string words = "Her name is still on the stern, and nobody aboard will read it aloud.";
    for (const float heading : {0.0f, 45.0f, 135.0f, 180.0f}) {
        SCOPED_TRACE(heading);
        SailTo({0, 0});
        Sea.Resolve<IVesselProvider>().VesselTransform()->Angle = heading;
        const Ref<WorldTextPopup> first = Queue().Show({words});
        RunFrames(2);
        const Ref<WorldTextPopup> second = Queue().Show({words});
        ASSERT_TRUE(first && second);
        const RectF one = first->Label->Bounds(), other = second->Label->Bounds();
        const Vec2F ahead = Sea.Resolve<IVesselProvider>().VesselTransform()->Up() * 300;
        EXPECT_FALSE(one.Contains(ahead) || other.Contains(ahead));
        EXPECT_GE(one.Y, -130);
        EXPECT_GE(other.Y, -130);
        EXPECT_LE(one.YMax(), 341);
        const Vec2F apart = one.Center() - other.Center();
        EXPECT_TRUE(std::abs(apart.X) > one.Width + 60 || std::abs(apart.Y) > one.Height + 20);
        RunSeconds(25);
    }
}

TEST_F(MessageTest, AMessageAtTheVesselMakesRoomForATextThatItMeets) {
    SailTo({0, 0});
    const Ref<WorldTextPopup> message = Queue().Show({"Her name is still on the stern."});
    ASSERT_TRUE(message);
    const Vec3F place = message->GetTransform().WorldPosition();
    const Ref<DatedTextPopupTrigger> notice =
        PlaceNew<DatedTextPopupTrigger>([](DatedTextPopupTrigger& trigger) {
            trigger.Label = trigger.Object().Add<WorldText>();
            trigger.Box = trigger.Object().Add<BoxCollider>();
            trigger.Box->IsTrigger = true;
        });
    ASSERT_TRUE(
        notice->Show(Sea.Resolve<IVesselProvider>().VesselTransform(), "Red casks, in a row.", place));
    RunSeconds(1.5f);
    const RectF one = message->Label->Bounds(), other = notice->Label->Bounds();
    EXPECT_FALSE(one.Overlaps(other));
}

TEST_F(MessageTest, TwoMessagesPartWhileTheClockStandsStillAndWhenTheyMeet) {
    SailTo({0, 0});
    Time::SetScale(0);
    RunFrames(1);
    const Ref<WorldTextPopup> first = Queue().Show({"Little fuel."});
    RunFrames(1);
    const Ref<WorldTextPopup> second = Queue().Show({"Little food."});
    ASSERT_TRUE(first && second);
    EXPECT_FALSE(first->Label->Bounds().Overlaps(second->Label->Bounds()));
    Time::SetScale(1);

    const Ref<Transform> vessel = Sea.Resolve<IVesselProvider>().VesselTransform();
    for (const Ref<WorldTextPopup>& message : {first, second}) {
        ASSERT_TRUE(message->Show(vessel, "A gull.", Vec3F(300, 0)));
    }
    RunSeconds(1);
    EXPECT_FALSE(first->Label->Bounds().Overlaps(second->Label->Bounds()));
}

TEST_F(MessageTest, AWrittenTextIsReadOnce) {
    const Ref<DatedTextPopupTrigger> bottle =
        PlaceNew<DatedTextPopupTrigger>([](DatedTextPopupTrigger& trigger) {
            trigger.Label = trigger.Object().Add<WorldText>();
            trigger.Label->Text = "Do not follow.";
            trigger.Label->Tint.A = 0;
            trigger.GetTransform().Angle = 120;
        });
    SailTo({0, 0});
    RunSeconds(3);
    EXPECT_THAT(Messages(), ElementsAre("On the 14th of March: Do not follow."));
    EXPECT_FLOAT_EQ(bottle->GetTransform().WorldAngle(), 0);
    RunSeconds(25);
    EXPECT_FALSE(bottle);
}

TEST_F(MessageTest, LargeTextLeavesANoticeTheAreaInWhichItWaits) {
    State().IsTextLarge.Set(true);
    const Ref<DatedTextPopupTrigger> notice =
        World::Get().Instantiate(Assets::Load<DatedTextPopupTrigger>("prefabs/waters/Notice"));
    notice->Label->Text = "Red casks.";
    const float size = notice->Label->Format.FontSize;
    SailTo({500, 0});
    RunSeconds(1);
    EXPECT_EQ(Messages().size(), 1u);
    EXPECT_EQ(notice->Box->Size, notice->Label->TextBounds().Size());
    State().IsTextLarge.Set(false);
    EXPECT_LT(notice->Label->Format.FontSize, size);
    EXPECT_EQ(notice->Box->Size, notice->Label->TextBounds().Size());
}

TEST_F(ThingsTest, ANameAppearsOnceAndStaysUpright) {
    Services.Resolve<IRandomNamePicker>().FillPools();
    GameObject& stand = World::Get().Create("Stand");
    stand.GetTransform().Angle = 90;
    const Ref<BoxTriggerAnimator> name = World::Get().Instantiate(
        Assets::Load<BoxTriggerAnimator>("prefabs/things/Name"), stand.GetTransform());
    name->GetTransform().Position = {0, 200};
    RunFrames(2);
    EXPECT_EQ(name->GetTransform().WorldPosition(), Vec3F(0, 200));
    const auto alpha = [&] { return name->Label->Tint.A; };
    EXPECT_FALSE(name->Label->Text.empty());
    EXPECT_EQ(alpha(), 0);

    SailTo({0, 200});
    RunSeconds(2);
    EXPECT_EQ(alpha(), 1);
    stand.GetTransform().Angle = 30;
    RunFrames();
    EXPECT_FLOAT_EQ(name->GetTransform().WorldAngle(), 0);
    RunSeconds(20);
    EXPECT_EQ(alpha(), 0);
}

TEST_F(ThingsTest, ASpotBringsExperienceOnce) {
    Captain().ChartSet->CurrentRegionKey = "R0";
    OpenGate gate;
    Sea.BindInstance(gate).As<IActivationGate>();
    ChartEntryInfo entry;
    SceneMarker& scene = World::Get().Create("Scene").Add<SceneMarker>();
    scene.Owner = entry;
    scene.GetTransform().Angle = 180;
    const auto placeCairn = [&] {
        const auto prefab = Assets::Load<ExplorationMarker>("prefabs/things/Cairn");
        ExplorationMarker& cairn = World::Get().Instantiate(prefab, scene.GetTransform());
        cairn.LocationKey = "Cairn";
        RunFrames(2);
        return Ref<ExplorationMarker>(cairn);
    };
    const Ref<ExplorationMarker> cairn = placeCairn();
    auto& progress = Services.Resolve<IProgressionService>();
    const int32_t before = progress.GetTotalExperience();
    const int32_t reward = progress.GetDiscoveryExperience(true);
    EXPECT_EQ(cairn->Icon->Tint.A, 0);
    SailTo({0, 0});
    EXPECT_EQ(progress.GetTotalExperience(), before + reward);
    RunSeconds(1.5f);
    EXPECT_EQ(cairn->Label->Text, "+" + std::to_string(reward) + " experience");
    EXPECT_FLOAT_EQ(cairn->Icon->Tint.A, 1);

    World::Get().Destroy(cairn->Object());
    const Ref<ExplorationMarker> again = placeCairn();
    EXPECT_EQ(again->Icon->Tint.A, 1) << "the chart remembers it";
    EXPECT_FLOAT_EQ(again->GetTransform().WorldAngle(), 0);
    again->GetTransform().SetWorldAngle(90);
    SailTo({-5000, 0});
    SailTo({0, 0});
    EXPECT_FLOAT_EQ(again->GetTransform().WorldAngle(), 0) << "whoever touches it sets it upright";
    EXPECT_EQ(progress.GetTotalExperience(), before + reward);
}

}  // namespace
}  // namespace vaylorn
