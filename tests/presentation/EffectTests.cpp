#include "presentation/SoundTest.h"
#include "presentation/effects/AnimateParticles.h"
#include "presentation/effects/AnimatedDestroy.h"
#include "presentation/effects/EdgeMeshBuilder.h"
#include "presentation/effects/Flicker.h"
#include "presentation/effects/MaterialMotion.h"
#include "presentation/effects/PhysicsDebris.h"
#include "presentation/effects/SoundAndParticlesTrigger.h"
#include "presentation/effects/SpriteSheetAnimator.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

class EffectTest : public SoundTest {
protected:
    static SoundPlayer& AddSound(GameObject& object, float seconds) {
        object.Add<AudioSource>();
        SoundPlayer& sound = object.Add<SoundPlayer>();
        sound.Clips = {MakeClip(seconds)};
        return sound;
    }
    static ParticleSystem& AddBurst(GameObject& object, float seconds) {
        ParticleSystem& particles = object.Add<ParticleSystem>();
        particles.Loops = false;
        particles.Duration = 0.1f;
        particles.Lifetime = {seconds, seconds};
        return particles;
    }
};

TEST_F(EffectTest, AnEffectIsOverWhenItIsNeitherSeenNorHeard) {
    GameObject& object = World::Get().Create("Hit");
    ActivateWithSound& hit = object.Add<ActivateWithSound>();
    hit.Sound = AddSound(object, 2);
    GameObject& sparks = World::Get().Create("Sparks", object.GetTransform());
    sparks.SetActive(false);
    hit.ObjectA = sparks;
    hit.WatchedParticles = {AddBurst(sparks, 1), nullptr};
    int ends = 0;
    hit.OnFinished = [&] { ++ends; };
    hit.Activate();
    hit.Activate();
    EXPECT_TRUE(sparks.IsActive());
    Run(1.9f);
    EXPECT_EQ(ends, 0);
    Run(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(EffectTest, ABrokenThingDoesNothingMoreAndIsGoneAfterItsEffect) {
    GameObject& object = World::Get().Create("Crate");
    AnimatedDestroy& crate = object.Add<AnimatedDestroy>();
    crate.Visual = World::Get().Create("Planks", object.GetTransform());
    crate.Effect = object.Add<ActivateWithSound>();
    crate.Effect->Sound = AddSound(object, 1);
    const CircleCollider& shape = object.Add<CircleCollider>();
    const Ref<GameObject> thing = object;
    crate.Run();
    EXPECT_FALSE(crate.Visual->IsActive() || shape.IsEnabled());
    EXPECT_TRUE(crate.Effect->Sound->IsPlaying());
    Run(0.9f);
    EXPECT_TRUE(thing);
    Run(0.2f);
    EXPECT_FALSE(thing);

    const Ref<AnimatedDestroy> plain = World::Get().Create("Barrel").Add<AnimatedDestroy>();
    plain->Run();
    EXPECT_FALSE(plain) << "there is no effect to wait for";
}

TEST_F(EffectTest, ABurstComesBackToItsParent) {
    GameObject& ship = World::Get().Create("Ship");
    ship.GetTransform().Position = {100, 0};
    GameObject& object = World::Get().Create("Splash", ship.GetTransform());
    SoundAndParticlesTrigger& splash = object.Add<SoundAndParticlesTrigger>();
    splash.Particles = AddBurst(object, 1);
    splash.Particles->Stop();
    splash.PlayAt({5, 5});
    EXPECT_TRUE(splash.Particles->IsEmitting());
    EXPECT_EQ(object.GetTransform().WorldPosition(), Vec3F(5, 5));
    splash.Play();
    EXPECT_EQ(object.GetTransform().WorldPosition(), Vec3F(100, 0));

    AnimateParticles& events = object.Add<AnimateParticles>();
    events.Systems = {splash.Particles, nullptr};
    events.StopUnlessKept();
    EXPECT_TRUE(splash.Particles->IsEmitting());
    events.KeepRunning = false;
    events.StopUnlessKept();
    EXPECT_FALSE(splash.Particles->IsEmitting());
}

TEST_F(EffectTest, ASheetPlaysFromItsUpperLeft) {
    // Each picture of the sheet is one pixel, whose red says its number.
    Texture sheet(2, 2);
    const auto redOf = [](int32_t number) { return Colour{static_cast<float>(number) / 4, 0, 0, 1}; };
    sheet.SetPixel(0, 1, redOf(0));
    sheet.SetPixel(1, 1, redOf(1));
    sheet.SetPixel(0, 0, redOf(2));
    sheet.SetPixel(1, 0, redOf(3));
    GameObject& object = World::Get().Create("Fire");
    MeshRenderer& surface = object.Add<MeshRenderer>();
    surface.OwnMaterial().Textures[Material::MainTexture].Texture = sheet;
    SpriteSheetAnimator& fire = object.Add<SpriteSheetAnimator>();
    fire.Columns = fire.Rows = 2;
    fire.FrameCount = 4;
    fire.FramesPerSecond = 10;
    std::vector<int> shown;
    RunFrames(1, 0.05f);
    for (int i = 0; i < 5; ++i) {
        const Ref<Texture> picture = surface.OwnMaterial().GetTexture(Material::MainTexture);
        shown.push_back(RoundToInt(picture->GetPixel(0, 0).R * 4));
        RunFrames(2, 0.05f);
    }
    EXPECT_THAT(shown, ElementsAre(0, 1, 2, 3, 0));
}

TEST_F(EffectTest, SurfacesAndLightsChangeOverTime) {
    GameObject& object = World::Get().Create("Lamp");
    MeshRenderer& surface = object.Add<MeshRenderer>();
    surface.OwnMaterial().Colours[Material::Tint] = {0.2f, 0.1f, 0, 0.5f};
    object.Add<MaterialColorPulse>();
    object.Add<UvScroller>().Speed = {2, 0};
    MaterialFloatDriver& numbers = object.Add<MaterialFloatDriver>();
    numbers.Target = object;
    numbers.ValueA = 30;
    LightFlicker& flicker = object.Add<LightFlicker>();
    Light& light = object.Add<Light>();
    flicker.MinIntensity = 2;
    flicker.MaxIntensity = 3;
    Run(0.5f);
    const Material& material = surface.OwnMaterial();
    const float glow = std::cos(0.5f) + 2;
    EXPECT_NEAR(material.GetColour(Material::Tint).R, 0.2f * glow, 0.01f);
    EXPECT_EQ(material.GetColour(Material::Tint).A, 0.5f);
    EXPECT_NEAR(material.Textures.at(Material::MainTexture).Offset.X, 1, 0.01f);
    EXPECT_EQ(surface.Overrides.GetNumber(MaterialFloatDriver::FirstPartNumber), 2);
    EXPECT_THAT(light.Intensity, testing::AllOf(testing::Ge(2), testing::Le(3)));
}

class GroundTest : public EffectTest {
protected:
    GroundTest() {
        Ground.PointCount = 3;
        Ground.HeightScale = 1;
        Ground.UnitsPerCurveTime = 10;
    }

    GameObject& Object = World::Get().Create("Ground");
    EdgeMeshBuilder& Ground = Object.Add<EdgeMeshBuilder>();
    const EdgeCollider& Edge = Object.Add<EdgeCollider>();
    Texture Grass{32, 64};
};

TEST_F(GroundTest, GroundFollowsItsProfile) {
    Ground.Profile = Curve::Linear(0, 0, 1, 4);
    RunFrames(1);
    EXPECT_THAT(Edge.Points, ElementsAre(Vec2F{0, 0}, Vec2F{5, 2}, Vec2F{10, 4}));
    EXPECT_EQ(Ground.EndPoint(), Vec3F(10, 4));
    const Mesh& mesh = Ground.BuiltMesh();
    EXPECT_THAT(mesh.Vertices, ElementsAre(Vec3F(0, 0), Vec3F(0, -5), Vec3F(5, 2), Vec3F(5, -5), Vec3F(10, 4),
                                           Vec3F(10, -5)));
    EXPECT_THAT(mesh.TexturePositions, ElementsAre(Vec2F{0, 1}, Vec2F{0, 0}, Vec2F{0.5f, 1}, Vec2F{0.5f, 0},
                                                   Vec2F{1, 1}, Vec2F{1, 0}));
    EXPECT_THAT(mesh.Triangles, ElementsAre(2, 4, 5, 5, 3, 2, 0, 2, 3, 3, 1, 0));
}

TEST_F(GroundTest, ItsBorderHangsOneTextureDeep) {
    Material look;
    look.Textures[Material::MainTexture].Texture = Grass;
    Object.Add<MeshRenderer>().Materials = {look};
    Ground.UvMode = StripUvMode::Tiled;
    RunFrames(1);
    EXPECT_EQ(Ground.EndPoint(), Vec3F(10, 0)) << "without a profile it is level";
    const Ref<Transform> border = Ground.GetTransform().FindChild("Edge");
    EXPECT_NEAR(border->Position.Y, 0.1f, 1e-6f);
    const Mesh& mesh = *border->Object().Get<MeshRenderer>()->Mesh;
    EXPECT_THAT(mesh.Vertices[0], Vec3F(0, 0));
    EXPECT_THAT(mesh.Vertices[1], Vec3F(0, -2));
    EXPECT_EQ(Ground.BuiltMesh().TexturePositions[5], Vec2F(10, -2.5f));
}

TEST_F(GroundTest, OnePointMakesNoGround) {
    Ground.PointCount = 1;
    RunFrames(1);
    EXPECT_EQ(Ground.BuiltMesh().Vertices.size(), 2u);
    EXPECT_TRUE(Ground.BuiltMesh().Triangles.empty());
}

class DebrisTest : public EffectTest {
protected:
    PhysicsDebrisPiece& Throw(int32_t kind, Vec2F velocity) {
        GameObject& object = World::Get().Create("Piece");
        PhysicsDebrisPiece& piece = object.Add<PhysicsDebrisPiece>();
        piece.Kind = kind;
        piece.ScoreValue = 10;
        object.Add<RigidBody>().Velocity = velocity;
        object.Add<AudioSource>().Clip = MakeClip(1);
        return piece;
    }

    CircleCollider& Wall = World::Get().Create("Wall").Add<CircleCollider>();
    DebrisCollector& Basket = World::Get().Create("Basket").Add<DebrisCollector>();
    CircleCollider& Rim = Basket.Object().Add<CircleCollider>();
};

TEST_F(DebrisTest, PiecesAreCountedByTheirKind) {
    Label& label = World::Get().Create("Count").Add<Label>();
    CollectedCountLabels& labels = Basket.Object().Add<CollectedCountLabels>();
    labels.Collector = Basket;
    labels.Labels = {label};
    for (const int32_t kind : {0, 1, 1, 2}) {
        const Ref<PhysicsDebrisPiece> piece = Throw(kind, {});
        piece->OnCollisionEnter({Rim, nullptr, {}});
        EXPECT_FALSE(piece);
    }
    EXPECT_EQ(Basket.FirstKindCount(), 1);
    EXPECT_EQ(Basket.SecondKindCount(), 2);
    EXPECT_EQ(Basket.TotalValue(), 40);
    RunFrames(1);
    EXPECT_EQ(label.Text(), "3");
}

TEST_F(DebrisTest, OnlyFastPiecesAreHeard) {
    for (const auto& [speed, isHeard] : {std::pair(1.0f, false), {1.1f, true}}) {
        PhysicsDebrisPiece& piece = Throw(0, {speed, 0});
        piece.OnCollisionEnter({Wall, nullptr, {}});
        EXPECT_TRUE(piece.IsAlive());
        EXPECT_EQ(piece.Get<AudioSource>()->IsPlaying(), isHeard);
        EXPECT_EQ(piece.Get<RigidBody>()->GravityScale, 1) << "what was touched falls";
        piece.Release();
        EXPECT_EQ(piece.Get<RigidBody>()->Velocity, Vec2F::Zero);
    }
}

}  // namespace
}  // namespace vaylorn
