#include "PixelMatchers.h"
#include "engine/objects/Prefab.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Rendering.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

/// A camera that draws in a picture of 40 pixels a side, one for each unit of the world.
class SceneTest : public EngineTest {
protected:
    SceneTest() : Picture(40, 40), Eye(world.Create("eye").Add<Camera>()) {
        RegisterObjectTypes();
        RegisterRenderTypes();
        Dot.Apply();
        Eye.OrthographicSize = 20;
        Eye.Target = Picture;
    }
    ~SceneTest() override { Light::SetAmbient(white); }

    /// A square with a side of 10 units around the place.
    SpriteRenderer& Add(const std::string& name, Vec3F place, Colour tint) {
        GameObject& object = world.Create(name);
        object.GetTransform().Position = place;
        object.GetTransform().Scale = {10, 10, 1};
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.Sprite = WhiteSprite;
        renderer.Tint = tint;
        return renderer;
    }
    /// What the camera shows at a point of the world.
    Colour Look(float x, float y) {
        Eye.Render();
        const Vec3F pixel = Eye.WorldToScreen({x, y});
        return Picture.GetPixel(static_cast<int32_t>(pixel.X), static_cast<int32_t>(pixel.Y));
    }
    static Texture MakeDot() {
        Texture dot(1, 1);
        dot.SetPixel(0, 0, white);
        return dot;
    }

    World& world = World::Get();
    Texture Picture;
    Texture Dot = MakeDot();
    Sprite WhiteSprite{Dot};
    Camera& Eye;
};

TEST_F(SceneTest, CoversByLayerThenOrderThenDepthThenAge) {
    WriteAsset("sorting.json", R"({"type": "SortingLayers", "Names": ["Far", "Default", "Near"]})");
    SpriteRenderer& first = Add("first", {0, 0, 0}, red);
    SpriteRenderer& second = Add("second", {0, 0, 0}, green);
    EXPECT_THAT(Look(0, 0), IsColour(green));
    first.GetTransform().Position.Z = -1;
    EXPECT_THAT(Look(0, 0), IsColour(red));
    second.SortingOrder = 1;
    EXPECT_THAT(Look(0, 0), IsColour(green));
    first.SortingLayer = "Near";
    EXPECT_THAT(Look(0, 0), IsColour(red));
    first.SortingLayer = "Far";
    EXPECT_THAT(Look(0, 0), IsColour(green));
    const LogCapture log;
    first.SortingLayer = "Nowhere";
    first.SortingOrder = 2;
    EXPECT_THAT(Look(0, 0), IsColour(red));
    Look(0, 0);
    EXPECT_EQ(log.Lines.size(), 1u);
}

TEST_F(SceneTest, GroupsAreCoveredAsAWhole) {
    SpriteRenderer& body = Add("body", {0, 0}, red);
    SpriteRenderer& badge = Add("badge", {0, 0}, green);
    SpriteRenderer& other = Add("other", {0, 0}, blue);
    badge.GetTransform().SetParent(body.GetTransform());
    badge.SortingOrder = 5;
    other.SortingOrder = 3;
    EXPECT_THAT(Look(0, 0), IsColour(green));
    auto& group = body.Object().Add<SortingGroup>();
    EXPECT_THAT(Look(0, 0), IsColour(blue));
    group.SortingOrder = 4;
    EXPECT_THAT(Look(0, 0), IsColour(green));
}

TEST_F(SceneTest, CamerasShowWhatIsInTheirViewAndOnTheirLayers) {
    Add("a", {100, 50}, red).Object().Layer = 7;
    Eye.GetTransform().Position = {100, 40, -10};
    Eye.GetTransform().Angle = 90;
    EXPECT_THAT(Look(100, 50), IsColour(red));
    // Turned to the left, the camera has what is above it on its right.
    EXPECT_THAT(Picture.GetPixel(30, 20), IsColour(red));
    EXPECT_THAT(Picture.GetPixel(10, 20), IsColour(black));
    EXPECT_TRUE(world.FindFirst<Renderer>()->IsSeen());
    Eye.LayerMask = ~(1 << 7);
    EXPECT_THAT(Look(100, 50), IsColour(black));
    EXPECT_FALSE(world.FindFirst<Renderer>()->IsSeen());
    Eye.LayerMask = -1;
    Eye.GetTransform().Position = {200, 40};
    EXPECT_FALSE(world.FindFirst<Renderer>()->IsSeen());
}

TEST_F(SceneTest, PointsComeBackFromTheScreen) {
    Eye.Target = nullptr;
    Eye.Viewport = {0.5f, 0, 0.5f, 0.5f};
    Eye.OrthographicSize = 90;
    Eye.GetTransform().Position = {10, 20, -10};
    const Vec2F size = Screen::Size();
    const Vec3F centre = Eye.WorldToScreen({10, 20, 5});
    EXPECT_TRUE(Approximately(centre, Vec3F(size.X * 0.75f, size.Y * 0.25f, 15)));
    const Vec3F corner = Eye.ScreenToWorld({size.X, size.Y / 2, 3});
    EXPECT_TRUE(Approximately(corner, Vec3F(10 + 90 * size.X / size.Y, 110, -7)));
}

TEST_F(SceneTest, CamerasDrawInTheOrderOfTheirDepth) {
    Add("a", {0, 0}, red);
    Eye.Target = nullptr;
    Eye.Background = green;
    auto& inset = world.Create("inset").Add<Camera>();
    inset.Viewport = {0, 0, 0.5f, 0.5f};
    inset.Background = blue;
    EXPECT_THAT(CaptureScreen()->GetPixel(0, 0), IsColour(blue));
    inset.Depth = -1;
    const std::unique_ptr<Texture> screen = CaptureScreen();
    EXPECT_THAT(screen->GetPixel(0, 0), IsColour(green));
    EXPECT_THAT(screen->GetPixel(Screen::Width() / 2, Screen::Height() / 2), IsColour(red));
    inset.Depth = 1;
    inset.Clears = false;
    EXPECT_THAT(CaptureScreen()->GetPixel(0, 0), IsColour(green));
    inset.Object().Tag = "MainCamera";
    EXPECT_EQ(Camera::Main(), &inset);
    inset.SetEnabled(false);
    EXPECT_FALSE(Camera::Main());
}

TEST_F(SceneTest, SpritesShowTheirPartAroundTheirPivot) {
    Texture strip(4, 1);
    strip.Filtering = Texture::Filter::Point;
    for (int32_t x = 0; x < 4; ++x) strip.SetPixel(x, 0, std::array{white, red, green, white}[x]);
    Sprite sprite(strip, {0, 0.5f}, 0.2f);
    sprite.Part = {1, 0, 2, 1};
    SpriteRenderer& renderer = Add("a", {0, 0}, white);
    renderer.GetTransform().Scale = {1, 1, 1};
    renderer.Sprite = sprite;
    EXPECT_EQ(renderer.Bounds(), (RectF{0, -2.5f, 10, 5}));
    EXPECT_THAT(Look(2, 0), IsColour(red));
    EXPECT_THAT(Look(7, 0), IsColour(green));
    renderer.IsFlippedX = true;
    EXPECT_THAT(Look(-2, 0), IsColour(red));
    EXPECT_THAT(Look(-7, 0), IsColour(green));
    EXPECT_THAT(Look(2, 0), IsColour(black));
}

TEST_F(SceneTest, MaterialsAreSharedUntilARendererAsksForItsOwn) {
    Material shared;
    SpriteRenderer& left = Add("left", {-10, 0}, white);
    SpriteRenderer& right = Add("right", {10, 0}, white);
    left.Materials = right.Materials = {shared};
    shared.Colours[Material::Tint] = red;
    EXPECT_THAT(Look(-10, 0), IsColour(red));
    left.OwnMaterial().Colours[Material::Tint] = green;
    left.OwnMaterial().Numbers["Glow"] = 2;
    EXPECT_THAT(Look(-10, 0), IsColour(green));
    EXPECT_THAT(Look(10, 0), IsColour(red));
    EXPECT_FALSE(shared.Has("Glow"));
    right.Overrides.Colours[Material::Tint] = blue;
    EXPECT_THAT(Look(10, 0), IsColour(blue));
    EXPECT_EQ(shared.GetColour(Material::Tint), red);
    EXPECT_EQ(shared.GetNumber("Glow"), 0);
}

TEST_F(SceneTest, MeshesRepeatTheTextureOfTheirMaterial) {
    WriteAsset("Square.json",
               R"({"type": "Mesh", "Vertices": [[0, 0, 0], [0, 10, 0], [10, 10, 0], [10, 0, 0]],
        "TexturePositions": [[0, 0], [0, 1], [1, 1], [1, 0]], "Triangles": [0, 1, 2, 2, 3, 0]})");
    Texture pair(2, 1);
    pair.Filtering = Texture::Filter::Point;
    pair.SetPixel(0, 0, red);
    pair.SetPixel(1, 0, green);
    Material material;
    material.Textures[Material::MainTexture] = {};
    material.Textures[Material::MainTexture].Texture = pair;
    auto& renderer = world.Create("a").Add<MeshRenderer>();
    renderer.Materials = {material};
    renderer.Mesh = Assets::Load<Mesh>("Square");
    EXPECT_THAT(Look(2, 5), IsColour(red));
    EXPECT_THAT(Look(7, 5), IsColour(green));
    material.Textures[Material::MainTexture].Offset.X = 7.5f;
    EXPECT_THAT(Look(1, 5), IsColour(green));
    EXPECT_THAT(Look(5, 5), IsColour(red));
    renderer.OwnMesh().Vertices[2].X = 0;
    EXPECT_THAT(Look(8, 9), IsColour(black));
    EXPECT_EQ(Assets::Load<Mesh>("Square")->Vertices[2].X, 10);
    renderer.OwnMesh().Triangles.back() = 4;
    const LogCapture log;
    Look(0, 0);
    EXPECT_THAT(log.Text(), HasSubstr("a (MeshRenderer)"));
}

TEST_F(SceneTest, BonesBendMeshes) {
    Mesh flag;
    flag.Vertices = {{0, 0}, {0, 10}, {10, 10}, {10, 0}};
    flag.Triangles = {0, 1, 2, 2, 3, 0};
    // The left edge follows the first bone, the right one both.
    flag.BoneWeights = {{{0}, {1}}, {{0}, {1}}, {{0, 1}, {0.5f, 0.5f}}, {{0, 1}, {0.5f, 0.5f}}};
    GameObject& object = world.Create("flag");
    auto& renderer = object.Add<SkinnedMeshRenderer>();
    renderer.Mesh = flag;
    for (const char* name : {"left", "right"}) {
        renderer.Bones.emplace_back(world.Create(name, object.GetTransform()).GetTransform());
        flag.BindPoses.push_back(renderer.Bones.back()->ToWorld().Inverse());
    }
    EXPECT_THAT(Look(15, 5), IsColour(black));
    renderer.Bones[1]->Position.X = 20;
    object.GetTransform().Position.Y = -5;
    EXPECT_THAT(Look(15, 0), IsColour(white));
    EXPECT_EQ(renderer.Bounds(), (RectF{0, -5, 20, 10}));
    EXPECT_EQ(renderer.Bake().Vertices[2], Vec3F(20, 10));
}

TEST_F(SceneTest, LinesHaveAWidthInTheWorldOrOnTheScreen) {
    auto& line = world.Create("a").Add<LineRenderer>();
    line.Points = {{-15, 0}, {15, 0}};
    line.Width = 6;
    line.Tint = red;
    EXPECT_THAT(Look(0, 2), IsColour(red));
    EXPECT_THAT(Look(0, 4), IsColour(black));
    Eye.OrthographicSize = 40;
    EXPECT_THAT(Look(0, 4), IsColour(black));
    line.HasScreenWidth = true;
    EXPECT_THAT(Look(0, 4), IsColour(red));
    line.SetCircle(20);
    for (float angle = 0; angle < 360; angle += 5) {
        const Vec2F point = Vec2F::FromAngle(angle, 20);
        EXPECT_THAT(Look(point.X, point.Y), IsColour(red)) << angle;
    }
    EXPECT_THAT(Look(0, 0), IsColour(black));
}

TEST_F(SceneTest, LightsTintWhatIsInTheDark) {
    Add("a", {0, 0}, white);
    auto& light = world.Create("light").Add<Light>();
    light.Tint = {1, 0.5f, 0, 1};
    light.Range = 1000;
    EXPECT_THAT(Look(0, 0), IsColour(white));
    Light::SetAmbient({0, 0, 0.25f, 1});
    const Colour lit = Look(0, 0);
    EXPECT_NEAR(lit.G, 0.5f, 0.02f);
    EXPECT_NEAR(lit.B, 0.25f, 0.01f);
    light.SetEnabled(false);
    EXPECT_THAT(Look(0, 0), IsColour(Colour{0, 0, 0.25f, 1}));
}

/// Keeps what it sees, as a blurred backdrop would.
class Onlooker : public Component, public CameraFilter {
public:
    void OnCameraPicture(const Texture& picture) override {
        PaintInto(Seen)->DrawRect({0, 0, 4, 4}, white, &picture);
        FetchPixels(Seen);
    }
    Texture Seen{4, 4};
};

TEST_F(SceneTest, FiltersGetTheCamerasPictureAndLetItPass) {
    Add("a", {0, 0}, red);
    Eye.Target = nullptr;
    Eye.Background = green;
    auto& onlooker = Eye.Object().Add<Onlooker>();
    const std::unique_ptr<Texture> screen = CaptureScreen();
    EXPECT_THAT(onlooker.Seen.GetPixel(0, 0), IsColour(green));
    EXPECT_THAT(screen->GetPixel(0, 0), IsColour(green));
    EXPECT_THAT(screen->GetPixel(Screen::Width() / 2, Screen::Height() / 2), IsColour(red));
}

TEST_F(SceneTest, APictureStandsForASpriteOfItsWhole) {
    Texture picture(6, 4);
    WriteAsset("pictures/Ship.png", picture.EncodePng());
    WriteAsset("Ship.json", R"({"SpriteRenderer": {"Sprite": "pictures/Ship"}})");
    const Ref<SpriteRenderer> ship = Assets::Load<SpriteRenderer>("Ship");
    EXPECT_EQ(ship->Sprite->PixelArea(), (RectF{0, 0, 6, 4}));
    EXPECT_EQ(Assets::Find<Sprite>("pictures/Ship"), ship->Sprite);
    EXPECT_FALSE(Assets::Find<Sprite>("Ship"));
}

}  // namespace
}  // namespace vaylorn
