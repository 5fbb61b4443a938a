#include "demos/movers/Arena.h"
#include "demos/movers/Bodies.h"
#include "demos/runner/Runner.h"
#include "demos/viewers/ModelPreviewStage.h"
#include "demos/viewers/SpriteMeshes.h"
#include "demos/viewers/VariantSwitcher.h"
#include "engine/objects/Prefab.h"
#include "support/GameTest.h"

namespace vaylorn {

namespace {

/// One of the demonstration scenes as it ships.
class DemonstrationSceneTest : public GameTest {
protected:
    ~DemonstrationSceneTest() override { Light::SetAmbient({}); }

    template <class T>
    static T& Open(std::string_view scene) {
        World::Get().LoadScene(scene);
        RunFrames(3);
        return *World::Get().FindFirst<T>();
    }
    static Vec3F PlaceOf(const Component& component) { return component.GetTransform().WorldPosition(); }
};

TEST_F(DemonstrationSceneTest, TheRunnerJumpsOnlyFromTheGround) {
    const auto& runner = Open<RunnerSampleController>("Runner");
    const RigidBody& body = *runner.Get<RigidBody>();
    RunSeconds(1);
    Play("down Space\nframes 5\n");
    const float rising = body.Velocity.Y;
    EXPECT_GT(rising, runner.JumpSpeed / 2);
    RunFrames(10);
    EXPECT_LT(body.Velocity.Y, rising - 100);
}

TEST_F(DemonstrationSceneTest, SceneryStaysAroundTheRunnerAcrossAWrap) {
    const auto& runner = Open<RunnerSampleController>("Runner");
    const auto& tree = *World::Get().FindFirst<ParallaxScenery>();
    Play("down D\n");
    int wraps = 0, returns = 0;
    for (int frame = 0; frame < 600; ++frame) {
        const float before = PlaceOf(runner).X, gap = PlaceOf(tree).X - before;
        RunFrames();
        wraps += PlaceOf(runner).X < before - 100;
        const float now = PlaceOf(tree).X - PlaceOf(runner).X;
        if (std::abs(now - gap) < 30) continue;
        ++returns;
        EXPECT_NEAR(now, tree.LeadDistance, 30);
    }
    EXPECT_EQ(wraps, 2);
    EXPECT_GT(returns, 0);
}

TEST_F(DemonstrationSceneTest, TheShipKeepsToItsSpeedItsArenaAndItsColours) {
    const auto& ship = Open<ThrusterShip>("Arena");
    const float lamp = ship.FadingLight->Intensity;
    EXPECT_EQ(ship.ExhaustLight->Intensity, 0);
    Play("tap Space\ntap Space\ntap F\ndown W\nframes 100\n");
    EXPECT_NEAR(ship.Velocity().Y, ship.MaxSpeed, 1e-3f);
    EXPECT_EQ(ship.FadingLight->Intensity, 0);
    EXPECT_GT(ship.ExhaustLight->Intensity, 1);
    const auto bullets = World::Get().FindAll<ShipBullet>();
    ASSERT_EQ(bullets.size(), 2u);
    EXPECT_EQ(bullets[1]->Sprite->Tint, Colour::FromHsv(0.15f, 1, 1));
    EXPECT_NEAR(bullets[1]->Velocity.Y, 3 * ship.MaxSpeed, 1e-3f);

    Play("up W\ntap F\nframes 220\n");
    EXPECT_FALSE(bullets[1]);
    EXPECT_EQ(ship.FadingLight->Intensity, lamp);
    EXPECT_LT(ship.Velocity().Y, 0);
    for (const auto& rock : World::Get().FindAll<DriftingRock>()) {
        EXPECT_LT(std::max(std::abs(PlaceOf(*rock).X), std::abs(PlaceOf(*rock).Y)), 10.1f);
    }
}

TEST_F(DemonstrationSceneTest, TheBoatSinksLeansAndAimsAtThePointer) {
    auto& boat = Open<TiltingVehicle2D>("Flotsam");
    RigidBody& body = *boat.Get<RigidBody>();
    body.Drag = 0;
    body.Velocity = {5, 0};
    boat.TiltFactor = 2;
    RunSeconds(1);
    EXPECT_NEAR(boat.Body->Angle, -9, 0.05f);
    EXPECT_LT(body.Velocity.Y, 0);
    body.Velocity = {15, 0};
    Play("point 640 600\nframes 180\n");
    EXPECT_NEAR(boat.Body->Angle, -boat.MaxTilt, 0.05f);
    EXPECT_NEAR(boat.Turret->WorldAngle(), 90, 0.5f);
}

TEST_F(DemonstrationSceneTest, TheSliderDoesNotMoveThePlaceFromWhichNextGoesOn) {
    auto& gallery = Open<VariantSwitcher>("Gallery");
    const Label& title = *World::Get().FindObject(VariantSwitcher::TitleObject)->Get<Label>();
    gallery.Show(99);
    EXPECT_EQ(title.Text(), gallery.Entries.back().Title);
    gallery.Next();
    EXPECT_EQ(title.Text(), gallery.Entries[1].Title);
    gallery.Entries.clear();
    EXPECT_THROW(gallery.Previous(), IndexOutOfRange);
}

TEST_F(DemonstrationSceneTest, AModelIsLiftedWithinItsBandAndTakesTheWheelsColour) {
    auto& stage = Open<ModelPreviewStage>("Models");
    const Ref<GameObject> first = stage.Shown();
    EXPECT_EQ(first->GetTransform().Position, Vec3F(0, 1.8f));
    Play("click 1200 400\n");
    stage.ShowKind1();
    EXPECT_FALSE(first);
    EXPECT_NE(stage.ColourWheel->CurrentColour(), Colour());
    EXPECT_EQ(stage.Shown()->GetInChildren<Light>()->Tint, stage.ColourWheel->CurrentColour());

    const Transform& model = stage.Shown()->GetTransform();
    Play("point 640 300\nframes 2\ndown Middle Mouse Button\nframes 2\npoint 640 600\n");
    EXPECT_EQ(model.Position.Y, 3.3f);
    Play("point 680 100\nframes 2\nup Middle Mouse Button\n");
    EXPECT_EQ(model.Position.Y, 0);
    EXPECT_NEAR(model.Scale.X, 0.5f, 1e-3f) << "turned by 60 degrees";

    stage.ShowKind2();
    const float radius = stage.Shown()->GetTransform().Position.X;
    EXPECT_TRUE(stage.ToggleAutoRotate());
    RunFrames(300);
    EXPECT_NEAR(stage.Shown()->GetTransform().Position.X, -radius, 1e-3f);
}

TEST_F(DemonstrationSceneTest, AMergedFigureBendsAsItsPiecesWould) {
    const GameObject& prefab = Assets::Load<Prefab>("demos/prefabs/gallery/Eel")->Root();
    GameObject& apart = World::Get().Instantiate(prefab);
    GameObject& whole = World::Get().Instantiate(prefab);
    apart.Get<SpriteMeshTextureBinder>()->SetEnabled(false);
    whole.Get<SpriteMeshTextureBinder>()->Pieces.emplace_back(
        World::Get().Create("Skinless").Add<SpriteMeshInstance>());
    for (GameObject* const figure : {&apart, &whole}) {
        figure->GetTransform().Position = {50, 20};
        figure->GetTransform().Angle = 30;
    }
    RunFrames(25);

    const SkinnedMeshRenderer& merged = *whole.Get<SkinnedMeshRenderer>();
    EXPECT_EQ(whole.GetAllInChildren<SkinnedMeshRenderer>().size(), 1u);
    EXPECT_EQ(merged.Bones.size(), 6u);
    EXPECT_TRUE(merged.Overrides.GetTexture(Material::MainTexture));
    const Mesh bent = merged.Bake();
    EXPECT_NE(bent.Vertices, merged.Mesh->Vertices);
    size_t next = 0;
    for (const auto& piece : apart.GetAllInChildren<SkinnedMeshRenderer>()) {
        const Mesh own = piece->Bake();
        for (const Vec3F& corner : own.Vertices) {
            EXPECT_LT(Distance(piece->GetTransform().TransformPoint(corner),
                               whole.GetTransform().TransformPoint(bent.Vertices.at(next++))),
                      0.01f);
        }
    }
    EXPECT_EQ(next, bent.Vertices.size());
}

}  // namespace

}  // namespace vaylorn
