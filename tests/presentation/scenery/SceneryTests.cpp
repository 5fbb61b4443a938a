#include "engine/objects/Orientation.h"
#include "engine/objects/Prefab.h"
#include "presentation/runtime/ReferencePoint.h"
#include "presentation/scenery/ParallaxDepthLayer.h"
#include "presentation/scenery/TiledBackground.h"
#include "presentation/scenery/Turners.h"
#include "regions/SceneRootPlacer.h"
#include "support/GameTest.h"
#include "support/LogCapture.h"
#include "support/SampleWorldTest.h"

namespace vaylorn {

namespace {

class SceneryTest : public GameTest {
protected:
    SceneryTest() {
        Services.BindInstance(Indicator).As<ISavingIndicator>();
        ReferencePoint::Target = World::Get().Create("Viewer").GetTransform();
    }

    static ParallaxDepthLayer& MakeLayer(float depth) {
        ParallaxDepthLayer& layer = World::Get().Create("Layer").Add<ParallaxDepthLayer>();
        layer.Depth = depth;
        layer.GetTransform().Position = {100, 0, 7};
        World::Get().Create("Cloud", layer.GetTransform());
        return layer;
    }
    static void LookFrom(Vec3F place) {
        ReferencePoint::Position = place;
        RunFrames();
    }

    static inline QuietIndicator Indicator;
};

TEST_F(SceneryTest, ALayerGoesAlongByItsDepthAndItsChildrenKeepTheirSize) {
    ParallaxDepthLayer& layer = MakeLayer(0.5f);
    const Transform& place = layer.GetTransform();
    LookFrom({300, 40, -10});
    EXPECT_EQ(place.Position, Vec3F(100, 0, 7)) << "it rests until it is refreshed";

    layer.Refresh();
    ParallaxDepthLayer::ApplyToAll(true);
    LookFrom({300, 40, -10});
    EXPECT_EQ(place.Position, Vec3F(200, 20, 7));
    EXPECT_EQ(place.Scale.X, 0.5f);
    EXPECT_EQ(place.Child(0).WorldScale().X, 1) << "however often it is applied";

    State().IsSceneTransitionActive.Set(true);
    LookFrom({900, 0});
    EXPECT_EQ(place.Position.X, 200);
    State().IsSceneTransitionActive.Set(false);

    Services.Resolve<IGameSettings>().SetParallax(false);
    layer.SetOrigin(5, 6);
    LookFrom({900, 0});
    EXPECT_EQ(place.Position, Vec3F(5, 6, 7));
    EXPECT_EQ(place.Scale.X, 1);
    EXPECT_EQ(place.Child(0).Scale.X, 1);
    Services.Resolve<IGameSettings>().SetParallax(true);
}

TEST_F(SceneryTest, ALayerAtTheSurfaceGoesAndOneWithoutSizeIsRefused) {
    const LogCapture log;
    const Ref<ParallaxDepthLayer> flat = MakeLayer(0);
    ParallaxDepthLayer& bottomless = MakeLayer(1);
    ParallaxDepthLayer::ApplyToAll(true);
    EXPECT_FALSE(flat);
    EXPECT_EQ(bottomless.GetTransform().Child(0).WorldScale().X, 1);
    EXPECT_THAT(log.Text(), testing::HasSubstr("no size left"));
}

TEST_F(SceneryTest, TheDepthsOfARegionStartFromWhereItIsPlaced) {
    RegionAnchor& region = World::Get().Create("Region").Add<RegionAnchor>();
    const GameObject& depths = World::Get().Instantiate(
        Assets::Load<Prefab>("prefabs/scenery/Depths")->Root(), region.GetTransform());
    RunFrames(2);
    region.PlaceAt({5000, -8000});
    LookFrom({5400, -8000});
    RunFrames();
    const Ref<ParallaxDepthLayer> bed = depths.GetInChildren<ParallaxDepthLayer>();
    EXPECT_EQ(bed->GetTransform().WorldPosition().XY(), (Vec2F{5000 + 400 * bed->Depth, -8000}));
}

TEST_F(SceneryTest, AStripWrapsRoundAndFollowsTheCamera) {
    Texture picture(10, 4);
    Sprite sprite(picture);
    ScrollingTileStrip& strip = World::Get().Create("Strip").Add<ScrollingTileStrip>();
    strip.Layout(5);
    for (int i = 0; i < 3; ++i) {
        strip.Tiles.emplace_back(World::Get().Create("Tile", strip.GetTransform()).Add<SpriteRenderer>());
        strip.Tiles.back()->Sprite = sprite;
    }
    strip.Tiles.insert(strip.Tiles.begin() + 1, nullptr);
    const auto places = [&] {
        std::vector<float> xs;
        for (const Ref<Transform>& tile : strip.GetTransform().Children()) xs.push_back(tile->Position.X);
        return xs;
    };
    const std::pair<float, std::vector<float>> cases[] = {
        {0, {0, 10, 20}}, {72, {12, 22, 2}}, {-9, {-9, 1, 11}}, {-10, {20, 0, 10}}};
    for (const auto& [offset, expected] : cases) {
        strip.Layout(offset);
        EXPECT_EQ(places(), expected) << offset;
    }

    strip.Anchor = 0.5f;
    strip.GetTransform().Scale.X = 2;
    auto& background = strip.Object().Add<CameraRelativeBackground>();
    background.HorizontalFactor = 0.5f;
    background.VerticalFactor = 0.25f;
    RunFrames();
    background.CameraTransform = World::Get().Create("Camera").GetTransform();
    background.CameraTransform->Position = {16, 40};
    RunFrames();
    EXPECT_EQ(places(), (std::vector<float>{-11, -1, 9}));
    EXPECT_EQ(strip.GetTransform().Position.Y, 10);
}

TEST_F(SceneryTest, TurnsAboutXAndYAreShownAsForeshortening) {
    struct Case {
        Vec3F Degrees;
        Vec2F Corner;
    };
    for (const auto& [degrees, corner] : {Case{{0, 60, 0}, {1, 2}},
                                          {{60, 0, 0}, {2, 1}},
                                          {{0, 180, 0}, {-2, 2}},
                                          {{0, 0, 90}, {-2, 2}},
                                          {{90, 0, 0}, {2, 0}}}) {
        GameObject& card = World::Get().Create("Card");
        card.GetTransform().Scale = {2, 2, 1};
        Orientation::Of(card).SetTurn(Turn3F::FromAngles(degrees));
        EXPECT_LT(Distance(card.GetTransform().ToWorld().Apply({1, 1}), corner), 1e-3f)
            << degrees.XY().ToText();
    }
}

TEST_F(SceneryTest, AFacerLooksAtItsTargetUnlessItIsFrozen) {
    TargetFacer& facer = World::Get().Create("Facer").Add<TargetFacer>();
    facer.Target = World::Get().Create("Target");
    facer.Target->GetTransform().Position = {3, 4, 0};
    facer.TurnSpeed = 10;
    facer.IsFrozen = true;
    RunFrames();
    facer.Target->GetTransform().Position = {0, 0, -2};
    RunSeconds(1);
    EXPECT_LT(Distance(Orientation::Of(facer.Object()).Forward(), {0.6f, 0.8f, 0}), 1e-3f);
    facer.IsFrozen = false;
    RunSeconds(2);
    EXPECT_LT(Distance(Orientation::Of(facer.Object()).Forward(), {0, 0, -1}), 1e-3f);
}

}  // namespace

}  // namespace vaylorn
