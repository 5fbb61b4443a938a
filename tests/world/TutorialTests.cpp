#include "rules/KnownQualities.h"
#include "ui/flow/ScreensTest.h"
#include "world/captain/GameEventHub.h"
#include "world/hints/TutorialTriggerEvaluator.h"

namespace vaylorn {
namespace {

class TutorialTest : public ScreensTest {
protected:
    TutorialTest() {
        Characters.StartNewCharacter("Ida Harrow", true, "", false);
        Stack().Start();
    }
    /// Counts from 1 in the order in which they are added.
    Tutorial& Add() {
        const Shared<Tutorial> tutorial = MakeShared<Tutorial>();
        Library.Tutorials.push_back(tutorial);
        tutorial->TutorialId = static_cast<int32_t>(Library.Tutorials.size());
        return *tutorial;
    }
    std::vector<int32_t> Shown() { return Characters.Current()->HintState.ShownTutorialIds.Items(); }
    IScreenStack& Stack() { return Services.Resolve<IScreenStack>(); }

    ICharacterProvider& Characters = Services.Resolve<ICharacterProvider>();
    IKnownQualities& Known = Services.Resolve<IKnownQualities>();
    TutorialLibrary Library;
    TutorialTriggerEvaluator Triggers{Services.Resolve<IQualityChangeSource>(), Characters, State(), Library};
};

using testing::ElementsAre;

TEST_F(TutorialTest, EachIsShownOnceWhenItsTimeHasCome) {
    const struct {
        std::function<void(Tutorial&)> Ask;
        std::function<void()> Happen;
    } cases[] = {
        {[](Tutorial& one) { one.ZoneKind = 3; }, [&] { Triggers.SetZoneKind(3); }},
        {[](Tutorial& one) { one.NeedsFind = true; }, [&] { Triggers.AddFinds(1); }},
        {[](Tutorial& one) { one.NeedsFirstApproach = true; }, [&] { Triggers.NoteFirstApproach(); }},
        {[](Tutorial& one) { one.NeedsFullHeat = true; }, [&] { Characters.Current()->SetHeat(100); }},
        {[](Tutorial& one) { one.RequiredScreens = {ScreenId::Journal}; },
         [&] {
             Stack().Open(
                 ScreenId::Journal, [] {}, [] {});
             Triggers.SetScreenStack(Stack());
         }},
        {[](Tutorial& one) { one.WhenInPort = true; }, [&] { State().IsVesselDocked.Set(true); }},
        {[](Tutorial& one) { one.RequiredEntries = {200012}; },
         [&] {
             Characters.Current()->SetQualityValue(Services.Resolve<IQualityRepository>().Get(200012), 1);
             RunSeconds(1.1f);
         }},
    };
    for (const auto& one : cases) one.Ask(Add());
    Triggers.Initialize();
    int32_t count = 0;
    for (const auto& one : cases) {
        EXPECT_EQ(Shown().size(), size_t(count));
        one.Happen();
        ++count;
        ASSERT_FALSE(Shown().empty());
        EXPECT_EQ(Shown().back(), count);
    }
    Triggers.NoteFirstApproach();
    EXPECT_EQ(Shown().size(), std::size(cases));
    EXPECT_THAT(Triggers.GetPendingTutorials(), testing::IsEmpty());
    EXPECT_EQ(Triggers.GetShownTutorials().front()->ZoneKind, 3);
}

TEST_F(TutorialTest, ThePlaceDecides) {
    const struct {
        bool WhenInPort, WhenAtSea;
        std::string Place;
        bool AtSea, InPort, InOtherPort;
    } cases[] = {
        {false, false, "", true, true, true},      {true, false, "", false, true, true},
        {false, true, "", true, false, false},     {true, true, "", true, true, true},
        {true, false, "Quay", false, true, false}, {false, false, "Quay", false, false, false},
        {true, true, "Quay", true, true, false},
    };
    for (const auto& one : cases) {
        Tutorial tutorial;
        tutorial.WhenInPort = one.WhenInPort;
        tutorial.WhenAtSea = one.WhenAtSea;
        tutorial.LocationName = one.Place;
        SCOPED_TRACE(&one - cases);
        EXPECT_EQ(tutorial.IsDue({}), one.AtSea);
        EXPECT_EQ(tutorial.IsDue({.IsDocked = true, .LocationName = "Quay"}), one.InPort);
        EXPECT_EQ(tutorial.IsDue({.IsDocked = true, .LocationName = "Mole"}), one.InOtherPort);
    }
}

TEST_F(TutorialTest, WhatIsToldInPortStaysThere) {
    Add().WhenInPort = true;
    Triggers.Initialize();
    int32_t taken = 0;
    const Subscription listener = Triggers.ShownChanged().Subscribe([&] { ++taken; });
    State().IsVesselDocked.Set(true);
    EXPECT_TRUE(Triggers.GetHintThatIsUp());
    EXPECT_EQ(taken, 0);
    State().IsVesselDocked.Set(false);
    EXPECT_FALSE(Triggers.GetHintThatIsUp());
    EXPECT_EQ(taken, 1);
}

TEST_F(TutorialTest, WhoeverShowsOneMayOpenAScreen) {
    Add();
    Add();
    std::vector<int32_t> heard;
    const Subscription listener = Triggers.Fired().Subscribe([&](const Shared<Tutorial>& tutorial) {
        heard.push_back(tutorial->TutorialId);
        Triggers.Evaluate();
    });
    Triggers.Initialize();
    EXPECT_THAT(heard, testing::UnorderedElementsAre(1, 2));

    std::string order;
    const Subscription cleared = Triggers.ShownCleared().Subscribe([&] { order += "cleared "; });
    const Subscription changed = Triggers.ShownChanged().Subscribe([&] { order += "changed"; });
    Triggers.Reset();
    EXPECT_EQ(order, "cleared changed");
    Triggers.Evaluate();
    EXPECT_EQ(heard.size(), 4u);
}

TEST_F(TutorialTest, TheNextCaptainIsToldOfNothingThatTheLastOneWentThrough) {
    Add().NeedsFullHeat = true;
    Add().ZoneKind = 3;
    Add().NeedsFind = true;
    Triggers.Initialize();
    Characters.Current()->SetHeat(100);
    Triggers.SetZoneKind(3);
    Triggers.AddFinds(1);
    EXPECT_EQ(Shown().size(), 3u);

    Characters.StartNewCharacter("Ned Harrow", true, "", false);
    Triggers.Initialize();
    EXPECT_THAT(Shown(), testing::IsEmpty());
    Characters.Current()->SetHeat(100);
    Triggers.Initialize();
    EXPECT_THAT(Shown(), ElementsAre(1)) << "who goes on with a full boiler is told";
}

TEST_F(TutorialTest, AHarbourThatIsSeenBehindALoadingPictureIsToldOfAfterwards) {
    Add().NeedsFirstApproach = true;
    Triggers.Initialize();
    State().IsRegionLoading.Set(true);
    Triggers.NoteFirstApproach();
    RunFrames(30);
    EXPECT_THAT(Shown(), testing::IsEmpty());
    State().IsRegionLoading.Set(false);
    RunFrames(30);
    EXPECT_THAT(Shown(), ElementsAre(1));

    Add().NeedsFirstApproach = true;
    Triggers.Evaluate();
    EXPECT_THAT(Shown(), ElementsAre(1)) << "that harbour has been seen";
}

TEST_F(TutorialTest, OnlyWhatTheCaptainHasCounts) {
    constexpr int32_t known = 200012;
    Add().RequiredEntries = {known};
    CharacterEquipmentModel& captain = *Characters.Current();
    const Shared<Quality> quality = Services.Resolve<IQualityRepository>().Get(known);
    captain.SetQualityValue(quality, 1);
    CharacterQuality& held = *captain.GetEntry(quality);
    held.Amount = 0;
    held.Bonus = 2;
    Triggers.Initialize();
    Triggers.Evaluate();
    EXPECT_THAT(Shown(), testing::IsEmpty());
    held.Amount = 1;
    held.Bonus = -2;
    Triggers.Evaluate();
    EXPECT_THAT(Shown(), ElementsAre(1));
}

TEST_F(TutorialTest, OneCanBeShownOrTakenAsReadWhateverItWaitsFor) {
    for (int i = 0; i < 2; ++i) Add().ZoneKind = 3;
    Triggers.Initialize();
    std::vector<int32_t> heard;
    const Subscription listener = Triggers.Fired().Subscribe(
        [&](const Shared<Tutorial>& tutorial) { heard.push_back(tutorial->TutorialId); });
    for (int i = 0; i < 2; ++i) {
        Triggers.MarkShown(Library.Tutorials[0]);
        for (const Shared<Tutorial>& tutorial : Library.Tutorials) Triggers.TryShow(tutorial);
    }
    EXPECT_THAT(heard, ElementsAre(2));
    EXPECT_THAT(Shown(), ElementsAre(1, 2));
}

TEST_F(TutorialTest, TheShippedOnesHaveNumbersOfTheirOwn) {
    std::set<int32_t> ids;
    for (const Shared<Tutorial>& tutorial : Assets::Load<TutorialLibrary>("data/Tutorials")->Tutorials) {
        EXPECT_GT(tutorial->TutorialId, 0);
        EXPECT_TRUE(ids.insert(tutorial->TutorialId).second) << tutorial->Heading;
    }
}

}  // namespace
}  // namespace vaylorn
