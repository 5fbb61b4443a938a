#include "content/CategoryCodes.h"
#include "engine/objects/ObjectFile.h"
#include "narrative/text/QualityChangeText.h"
#include "presentation/camera/AspectLetterbox.h"
#include "regions/RegionsTest.h"
#include "state/Gate.h"
#include "ui/chart/ChartPresenter.h"
#include "ui/chart/TextureSpriteView.h"
#include "world/things/ChartRecords.h"
#include "world/things/Discovery.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

class ChartScreenTest : public RegionsTest {
protected:
    ChartScreenTest() {
        EnterWorld();
        EXPECT_TRUE(WaitFor([this] { return Gate::OfScreens().IsOpen(State()); }));
    }

    ChartPresenter& Chart() { return dynamic_cast<ChartPresenter&>(Services.Resolve<IChartPresenter>()); }
    IGameConfiguration& Configuration() { return Services.Resolve<IGameConfiguration>(); }
    static ChartView& View() { return *World::Get().FindFirst<ChartView>(true); }
    static Vec2F Eye() { return View().GetTransform().Position.XY(); }
    DockPoint& HomeDock() { return *Place("Port")->DockPoints.at(0); }
    /// Where the vessel sees the home port, and is not in it.
    void PassHomePort() { MoveVessel(HomeDock().GetTransform().TransformPoint({0, -600, 0}).XY()); }
    /// Also with the chart closed.
    static Ref<ChartMarkerView> Mark(const std::string& name) {
        for (const Ref<ChartMarkerView>& mark : World::Get().FindAll<ChartMarkerView>(true)) {
            if (mark->Object().Name == name) return mark;
        }
        return nullptr;
    }
    static std::string SignOf(const std::string& name) {
        const Ref<SpriteRenderer> icon = Mark(name)->GetTransform().FindChild("Icon")->Get<SpriteRenderer>();
        return icon->Object().IsActiveSelf() ? icon->Sprite->Texture->Path() : "";
    }
    static std::string PointAt(const std::string& name) {
        const Vec3F place = View().WorldToScreenPoint(Mark(name)->GetTransform().WorldPosition());
        return "point " + std::to_string(RoundToInt(place.X)) + " " + std::to_string(RoundToInt(place.Y)) +
               "\n";
    }
    static bool IsInView(const std::string& name) {
        const Vec3F place = View().WorldToScreenPoint(Mark(name)->GetTransform().WorldPosition());
        return RectF::FromCorners({}, Screen::Size()).Contains(place.XY());
    }
    /// They send the captain somewhere, too.
    void ForgetStories() {
        CharacterEquipmentModel& captain = *Characters().Current();
        for (const HeldQualityViewModel& story : Characters().GetHoldingsInCategories({Categories::Journal}))
            captain.SetQualityValue(Services.Resolve<IQualityRepository>().Get(story.QualityId), 0);
    }
    void Reopen() {
        if (State().IsChartOpen) Chart().Toggle();
        Chart().Toggle();
        RunFrames(2);
    }
    void TearDown() override { EXPECT_EQ(Log::ErrorCount(), _errors); }

private:
    int _errors = Log::ErrorCount();
};

TEST_F(ChartScreenTest, EveryWayOutGivesTheGameBack) {
    for (const std::string way : {"tap M", "tap Escape", "tap Backspace", "click CloseChart"}) {
        SCOPED_TRACE(way);
        Play("tap M\n");
        ASSERT_TRUE(State().IsChartOpen && State().IsPaused);
        Play(way + "\n");
        EXPECT_FALSE(State().IsChartOpen || State().IsPaused || State().IsPauseMenuOpen);
    }
    State().IsDialogOpen = true;
    Play("tap M\n");
    EXPECT_FALSE(State().IsChartOpen);
}

TEST_F(ChartScreenTest, TheScreenBehindItStaysAndGetsItsBackActionAgain) {
    Play("tap 4\nframes 40\n");
    ASSERT_TRUE(State().IsScreenOpen);
    Play("tap M\nwait 5 flag IsChartOpen\ntap Backspace\nframes 40\n");
    EXPECT_FALSE(State().IsChartOpen);
    EXPECT_TRUE(State().IsScreenOpen);
    Play("tap Backspace\nframes 40\n");
    EXPECT_FALSE(State().IsScreenOpen);
}

TEST_F(ChartScreenTest, TheViewFollowsThePointerAndStaysInsideTheRegion) {
    ForgetStories();
    Play("down W\nframes 2\ntap M\n");
    const Vec2F start = Eye();
    EXPECT_LT(Distance(start, (VesselPosition() - Configuration().Regions[0]->Centre) * 0.1f), 0.1f);
    Play("frames 20\nup W\n");
    EXPECT_EQ(Eye(), start) << "the key that steered the vessel";

    const auto drag = [this](const std::string& to) {
        Play("point 600 300\ndown Left Mouse Button\nframes 2\npoint " + to +
             "\nframes 2\nup Left Mouse Button\n");
    };
    drag("604 300");
    EXPECT_EQ(Eye(), start);
    drag("700 300");
    EXPECT_NEAR(Eye().X, start.X - 100 * View().Zoom(), 0.1f);

    Play("scroll -99\nframes 150\n");
    EXPECT_NEAR(View().Zoom(), Configuration().ChartZoomMax, 0.01f);
    Play("down D\nframes 120\nup D\n");
    EXPECT_NEAR(Eye().Length(), 1500, 0.1f);
    Play("tap Z\nframes 150\n");
    const float zoom = View().Zoom();
    EXPECT_LT(zoom, Configuration().ChartZoomMax - 0.1f);
    Reopen();
    EXPECT_EQ(View().Zoom(), zoom);
}

TEST_F(ChartScreenTest, AHarbourIsMarkedOnceSeenAndTellsWhatItSellsInAWindowOfAnyShape) {
    Reopen();
    EXPECT_FALSE(Mark("Tern Landing"));
    Chart().Toggle();
    PassHomePort();
    Reopen();
    ASSERT_TRUE(Mark("Tern Landing"));
    EXPECT_FALSE(Characters().Current()->HasSeenChartHint);
    for (const Vec2F size : {Vec2F{1280, 720}, Vec2F{700, 1100}, Vec2F{2560, 700}}) {
        Screen::SetResolution(RoundToInt(size.X), RoundToInt(size.Y), false);
        RunFrames(3);
        Play(PointAt("Tern Landing") + "wait 20 text Sells fuel\npoint 1 1\nwait 20 no text Sells fuel\n");
    }
    EXPECT_TRUE(Characters().Current()->HasSeenChartHint && State().IsChartHintSeen);
}

TEST_F(ChartScreenTest, TheChartGrowsWithTheWindow) {
    Reopen();
    const auto length = [this] {
        RunFrames(2);
        return View().WorldToScreenPoint({100, 0, 0}).X - View().WorldToScreenPoint({}).X;
    };
    Screen::SetResolution(1280, 720, false);
    const float usual = length();
    Screen::SetResolution(2560, 1440, false);
    EXPECT_NEAR(length(), 2 * usual, 0.01f);
}

TEST_F(ChartScreenTest, TheGamepadReadsWhatLiesInTheMiddle) {
    PassHomePort();
    Play(
        "connect\ntap Back Button\nwait 5 flag IsChartOpen\nset Left Stick Y 0.4\nwait 90 text Sells fuel\n"
        "set Left Stick Y 0\ntap Start Button\nwait 1 flag IsChartOpen\ntap Left Shoulder\n"
        "wait 5 text The Far Waters\nwait 20 no text Sells fuel\ntap B Button\nwait 5 no flag "
        "IsScreenOpen\n");
}

TEST_F(ChartScreenTest, SoDoTheKeysAlone) {
    PassHomePort();
    Play("point 1 1\ntap M\nframes 3\ndown Up\nwait 60 text Sells fuel\nup Up\ntap Escape\n");
    EXPECT_FALSE(State().IsScreenOpen);
}

TEST_F(ChartScreenTest, HearsayIsAQuestionUntilTheVesselHasBeenThere) {
    const auto& items = Configuration().Regions[0]->FirstRingItems;
    const auto wreck =
        *std::ranges::find(items, "Wreck", [](const Ref<SceneData>& item) { return item->Key; });
    const ChartMarker record = wreck->NamedMarkers().at(0);
    Chart().AddKnownRecords({record}, false);
    Reopen();
    EXPECT_EQ(SignOf(record.Name), "pictures/chart/Unknown");
    Chart().Toggle();

    const Vec2F place =
        Configuration().Regions[0]->Centre + Mark(record.Name)->GetTransform().Position.XY() * 10;
    MoveVessel(place * 0.9f + Configuration().Regions[0]->Centre * 0.1f);
    RunSeconds(3);
    Reopen();
    EXPECT_EQ(SignOf(record.Name), "pictures/chart/Wreck");
    EXPECT_EQ(std::ranges::count(World::Get().FindAll<ChartMarkerView>(), record.Name,
                                 [](const auto& mark) { return mark->Object().Name; }),
              1);
}

TEST_F(ChartScreenTest, WhereTheCaptainWasSentIsInViewUntilThePlayerWantsItOtherwise) {
    const auto isGateInView = [] { return IsInView("The Gate"); };
    const auto askTheWay = [this] {
        const auto way = Services.Resolve<QualityChangeText>().ProcessText("{way to: R3}",
                                                                           Characters().Current().TryGet());
        EXPECT_THAT(way, HasSubstr("on your chart"));
    };
    ForgetStories();
    Reopen();
    const float close = View().Zoom();
    Chart().Toggle();
    askTheWay();
    Reopen();
    EXPECT_TRUE(isGateInView());
    Play("scroll 99\nframes 150\n");
    EXPECT_LT(View().Zoom(), close);
    EXPECT_FALSE(isGateInView());
    const float wanted = View().Zoom();
    Reopen();
    EXPECT_EQ(View().Zoom(), wanted);

    // As far away as it can be.
    Chart().Toggle();
    const Vec2F centre = Configuration().Regions[0]->Centre;
    const Vec2F gate = Mark("The Gate")->GetTransform().WorldPosition().XY() * 10;
    MoveVessel(centre - gate);
    askTheWay();
    Reopen();
    EXPECT_TRUE(isGateInView());
    const float far = View().Zoom();
    Play("scroll -1\nframes 60\n");
    EXPECT_GE(View().Zoom(), far) << "further isn't nearer";
    Play("scroll 99\nframes 150\n");
    EXPECT_FALSE(isGateInView());
    Play("scroll -99\nframes 300\n");
    EXPECT_TRUE(isGateInView()) << "there is a way back";

    // The journal goes on sending the captain there, until the story is over.
    const Shared<Quality> story = Services.Resolve<IQualityRepository>().Get(200052);
    for (const int32_t step : {1, 2, 3}) {
        Characters().Current()->SetQualityValue(story, step);
        Play("scroll 99\nframes 150\n");
        ASSERT_FALSE(isGateInView());
        Reopen();
        EXPECT_EQ(isGateInView(), step < 3);
    }
}

TEST_F(ChartScreenTest, AfterARestTheChartShowsWhatTheCaptainHeardOfButNotWhereHeWas) {
    ForgetStories();
    Services.Resolve<QualityChangeText>().ProcessText("{way to: R3}", Characters().Current().TryGet());
    for (const bool wasThere : {false, true}) {
        for (const Shared<ChartCell>& cell : Characters().Current()->ChartSet->FindChart()->GetAllCells()) {
            if (!cell->Entry) continue;
            for (const Shared<ChartCellRef>& place : cell->Entry->CellRefs)
                place->Flag = place->IsReported && wasThere;
        }
        Chart().Initialize();
        Reopen();
        EXPECT_EQ(IsInView("The Gate"), !wasThere);
        Chart().Toggle();
    }
}

TEST_F(ChartScreenTest, KeysMoveTheChartWhereTheyPointHoweverFarOutItIs) {
    ForgetStories();
    Reopen();
    for (const float zoom : {5.0f, 8.0f, 11.0f}) {
        View().ZoomOutTo(Eye() + Vec2F{0, 250 * zoom});
        ASSERT_NEAR(View().Zoom(), zoom, 0.01f);
        for (const auto& [key, way] : {std::pair<std::string, int>{"W", 1}, {"S", -1}}) {
            const float before = Eye().Y;
            Play("down " + key + "\nframes 20\nup " + key + "\nframes 20\n");
            EXPECT_GT((Eye().Y - before) * way, 50 * zoom) << key;
        }
    }
}

TEST_F(ChartScreenTest, WhatLiesInFrontKeepsTheMouseAndTheKeys) {
    ForgetStories();
    Reopen();
    const Vec2F eye = Eye();
    const float zoom = View().Zoom();
    const std::string moves =
        "point 40 300\nscroll 2\ndown Left Mouse Button\nframes 3\npoint 90 300\nframes 3\n"
        "up Left Mouse Button\ndown D\nframes 20\nup D\nframes 20\n";
    Play("tap F8\nwait 60 flag IsBugReportOpen\nframes 40\n" + moves + "tap Escape\nframes 40\n");
    EXPECT_EQ(Eye(), eye);
    EXPECT_EQ(View().Zoom(), zoom);
    Play(moves);
    EXPECT_NE(Eye(), eye);
    EXPECT_LT(View().Zoom(), zoom);
}

TEST_F(ChartScreenTest, WhatTheScoutSawIsInViewOnce) {
    ForgetStories();
    Reopen();
    Play("scroll 99\nframes 150\n");
    const float close = View().Zoom();
    for (const bool isReached : {true, false}) {
        GameObject& object = World::Get().Create(isReached ? "reached" : "seen");
        object.GetTransform().Position = VesselPosition() + Vec2F{8000, 0};
        object.Add<CircleCollider>();
        auto& thing = object.Add<Discovery>();
        thing.DisplayName = object.Name;
        thing.StateCode = 6;
        thing.SetDiscovered(isReached);
        Chart().AddWorldObjectMarkers({thing}, 1, true);
        Reopen();
        EXPECT_EQ(IsInView(object.Name), !isReached);
    }
    EXPECT_GT(View().Zoom(), close);
    Play("scroll 99\nframes 150\n");
    Reopen();
    EXPECT_EQ(View().Zoom(), close);
}

TEST_F(ChartScreenTest, ThingsGetMarksOfTheirOwnWhileTheyLast) {
    std::vector<Ref<InteractableBase>> things = {nullptr};
    for (const auto& [name, state] : {std::pair{"secret", 9}, {"first", 6}, {"second", 77}, {"third", 6}}) {
        GameObject& object = World::Get().Create(name);
        object.Add<CircleCollider>();
        auto& thing = object.Add<Discovery>();
        thing.DisplayName = name;
        thing.StateCode = state;
        thing.Charted = true;
        things.push_back(thing);
    }
    const LogCapture log;
    Chart().AddWorldObjectMarkers(things, 2, true);
    EXPECT_FALSE(Mark("secret") || Mark("third"));
    EXPECT_EQ(SignOf("first"), "pictures/chart/Flotsam");
    EXPECT_EQ(SignOf("second"), "pictures/chart/Unknown");
    EXPECT_THAT(log.Text(), HasSubstr("no sign for the state 77"));

    Chart().RemoveWorldObjectMarker(things[2]);
    EXPECT_FALSE(Mark("first") || things[2]->Charted);
    World::Get().Destroy(things[3]->Object());
    Reopen();
    EXPECT_FALSE(Mark("second"));
}

TEST_F(ChartScreenTest, AChangedMarkIsForThisCaptainOnly) {
    PassHomePort();
    Reopen();
    const Ref<SceneData> home = Configuration().Regions[0]->CentreItem;
    const auto count = [&](int32_t state) {
        return std::ranges::count(home->ChartMarkers, state, &ChartMarker::StateCode);
    };
    Chart().SetMarkerState(HomeDock(), MarkState::NoIcon);
    Reopen();
    EXPECT_EQ(SignOf("Tern Landing"), "");
    EXPECT_EQ(count(MarkState::Port), 0);
    EXPECT_EQ(count(MarkState::Roads), 1);
    LeaveWorld(State());
    EXPECT_EQ(count(MarkState::Port), 1);
    EXPECT_FALSE(State().IsChartOpen);
}

TEST_F(ChartScreenTest, FogLiftsThreeCellsWideAndMayHaveAnySize) {
    RegionChart& chart = *Charts().FindChart();
    const auto lifted = [&] { return std::ranges::count(chart.FogCells, 0); };
    const auto before = lifted();
    Vessels().VesselTransform()->SetWorldPosition(Configuration().Regions[0]->Centre + Vec2F{3100, -3100});
    RunFrames(2);
    EXPECT_EQ(lifted(), before + 9);
    EXPECT_EQ(chart.FogCells[23 * 60 + 36], 0);

    for (const int32_t side : {61, 0, -5, 2000000000}) {
        const LogCapture log;
        chart.GridSize = side;
        Chart().Initialize();
        Reopen();
        EXPECT_TRUE(State().IsChartOpen);
        EXPECT_THAT(log.Text(), HasSubstr("doesn't fit its chart"));
    }
}

TEST_F(ChartScreenTest, TheDrawingGivesWayToTheName) {
    const Transform& sheet = World::Get().FindFirst<ChartFogTexture>(true)->GetTransform();
    const auto alpha = [&](std::string_view path) {
        return sheet.FindChild(path)->Get<Renderer>()->Overrides.GetColour(SurfaceValues::Tint).A;
    };
    Reopen();
    EXPECT_EQ(alpha("Name/Title"), 0);
    Chart().SetChartArtHidden(true);
    RunSeconds(0.3f);
    EXPECT_LT(alpha("Drawing/Rose"), 0.5f);
    EXPECT_EQ(alpha("Drawing/Sea"), 1) << "it goes last";
    RunSeconds(0.7f);
    EXPECT_EQ(alpha("Drawing/Sea"), 0);
    EXPECT_EQ(alpha("Name/Title"), 1);
}

TEST_F(ChartScreenTest, RegionsFollowEachOtherWithoutThoseThatAreHidden) {
    const auto& regions = Configuration().Regions;
    for (const Ref<RegionData>& region : regions) region->IsShown = true;
    Reopen();
    const auto step = [&](const std::string& key, size_t index) {
        Play("tap " + key + "\nwait 2 text " + regions[index]->Subtitle + "\n");
    };
    step("PageDown", 2);
    EXPECT_EQ(Eye(), Vec2F(-10000, -10000));
    step("PageDown", 1);
    regions[2]->IsShown = false;
    step("PageUp", 0);
    for (const Ref<RegionData>& region : regions) region->IsShown = false;
    step("PageDown", 0);
    EXPECT_EQ(PopupWithPreviewView::SpaceWords("TheHome Waters"), "The Home Waters");
}

TEST_F(ChartScreenTest, APictureOfAWholeCellHangsFromItsTopEdge) {
    Texture picture(10, 20);
    SceneData place;
    TextureSpriteView& view = TextureSpriteView::Spawn(World::Get().Create("Sheet").GetTransform());
    view.ShowTexture(place);
    EXPECT_FALSE(view.Renderer->Sprite);
    place.ChartTexture = picture;
    view.ShowTexture(place);
    EXPECT_NEAR(view.Renderer->Bounds().X, -100, 0.01f);
    EXPECT_NEAR(view.Renderer->Bounds().Y, -400, 0.01f);
}

TEST_F(ChartScreenTest, TheSeaKeepsItsShapeBetweenBars) {
    const struct {
        int32_t Width, Height;
        Vec2F Share;
    } screens[] = {{2560, 1080, {0.75f, 1}}, {1024, 768, {1, 0.75f}}, {1366, 768, {1, 1}}};
    for (const auto& screen : screens) {
        Screen::SetResolution(screen.Width, screen.Height, false);
        RunFrames(2);
        const RectF viewport = Camera::Main()->Viewport;
        EXPECT_LT(Distance(viewport.Size(), screen.Share), 0.001f);
        EXPECT_LT(Distance(viewport.Center(), {0.5f, 0.5f}), 0.001f);
        EXPECT_EQ(bool(World::Get().FindObject("Bars")), screen.Share != Vec2F::One);
    }
    AspectLetterbox::UseRenderTexture = true;
    Screen::SetResolution(2560, 1080, false);
    RunFrames(2);
    EXPECT_EQ(Camera::Main()->Viewport, (RectF{0, 0, 1, 1}));
    EXPECT_EQ(Camera::Main()->Target->Size(), Vec2F(1920, 1080));
    AspectLetterbox::UseRenderTexture = false;
}

TEST(ChartSurveyTest, TheMarksOfEveryPlaceAreThoseOfItsScene) {
    const SampleWorld world;
    const auto describe = [](const SceneData& place) {
        std::vector<std::string> lines;
        for (const ChartMarker& mark : place.ChartMarkers) {
            lines.push_back(
                Join({mark.Name, mark.Target, mark.Caption, mark.Description, std::to_string(mark.StateCode),
                      std::to_string(mark.ContentId), std::to_string(RoundToInt(mark.Position.X)),
                      std::to_string(RoundToInt(mark.Position.Y))},
                     "|"));
        }
        return lines;
    };
    for (const Ref<RegionData>& region : Assets::Load<IGameConfiguration>("data/Configuration")->Regions) {
        for (const Ref<SceneData>& place : region->AllItems()) {
            if (!place) continue;
            const std::string file = "scenes/" + place->SceneName + ".json";
            const JsonNode document = ParseJson(Assets::ReadFile(file), file);
            AssetReader reader(document, file);
            Scene scene;
            std::vector<std::unique_ptr<GameObject>> roots;
            ObjectFile(reader, &scene).Build(document.at("objects"), roots);
            const std::vector<std::string> stored = describe(*place);
            for (const std::unique_ptr<GameObject>& root : roots) {
                if (root->Get<SceneMarker>()) RefreshChartData(*place, *root);
            }
            EXPECT_EQ(stored, describe(*place)) << file << " has changed: build the target chart-places";
        }
    }
}

}  // namespace
}  // namespace vaylorn
