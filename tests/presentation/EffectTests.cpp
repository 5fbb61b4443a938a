#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"
#include "presentation/SoundTest.h"
#include "presentation/effects/AnimateParticles.h"
#include "presentation/effects/AnimatedDestroy.h"
#include "presentation/effects/Flicker.h"
#include "presentation/effects/MaterialMotion.h"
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

}  // namespace
}  // namespace vaylorn
