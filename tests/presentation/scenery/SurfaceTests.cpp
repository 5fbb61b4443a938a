#include "engine/platform/Application.h"
#include "engine/render/Mesh.h"
#include "engine/render/Rendering.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/graphics/RawImage.h"
#include "presentation/relays/InterfaceRelays.h"
#include "presentation/relays/TextLinkOpener.h"
#include "presentation/surfaces/MaterialFrameAnimator.h"
#include "presentation/surfaces/MaterialPropertyAccessor.h"
#include "presentation/surfaces/PlanarReflectionRenderer.h"
#include "presentation/surfaces/ScreenBlur.h"
#include "presentation/surfaces/ScreenSpaceMaterialFitter.h"
#include "presentation/surfaces/Screenshots.h"
#include "presentation/surfaces/UiParticleRenderer.h"
#include "support/GameTest.h"
#include "support/LogCapture.h"

namespace vaylorn {

namespace {

constexpr Colour pureBlack = {0, 0, 0, 1};
constexpr Colour pureRed = {1, 0, 0, 1};

/// A screen of 640 by 360 whose left half a camera shows white, with a canvas in pixels before it.
class SurfaceTest : public GameTest {
protected:
    SurfaceTest() {
        Screen::SetResolution(640, 360, false);
        View.OrthographicSize = 180;
        Board.SetReferenceSize({});
    }

    static MeshRenderer& MakeSquare(Vec2F centre, float size) {
        MeshRenderer& square = World::Get().Create("Square").Add<MeshRenderer>();
        square.Mesh = Assets::Load<Mesh>("meshes/Square");
        square.GetTransform().Position = centre;
        square.GetTransform().Scale = {size, size, 1};
        return square;
    }
    template <class T>
    T& MakeGraphic(Vec2F size) {
        T& graphic = World::Get().Create("Graphic", Board.GetTransform()).template Add<T>();
        graphic.Rect().SetSize(size);
        return graphic;
    }
    static Colour PixelAt(int32_t x, int32_t y) { return CaptureScreen()->GetPixel(x, y); }

    Camera& View = World::Get().Create("Camera").Add<Camera>();
    MeshRenderer& WhiteHalf = MakeSquare({-180, 0}, 360);
    Canvas& Board = World::Get().Create("Canvas").Add<Canvas>();
};

TEST_F(SurfaceTest, APaneShowsTheBlurredWorldAndTheRestOfTheScreenStaysSharp) {
    MakeGraphic<FrostedPane>({200, 20});
    EXPECT_EQ(PixelAt(324, 180), pureBlack) << "nobody blurs yet";
    ScreenBlurCapture& blur = ScreenBlurCapture::ForComponent(View);
    blur.Iterations = 3;
    blur.Downsample = 2;
    RunFrames(3);
    const std::unique_ptr<Texture> screen = CaptureScreen();
    EXPECT_GT(screen->GetPixel(324, 180).R, 0.2f);
    EXPECT_LT(screen->GetPixel(315, 180).R, 0.8f);
    EXPECT_GT(screen->GetPixel(240, 180).R, 0.95f);
    EXPECT_EQ(screen->GetPixel(324, 5), pureBlack);
    EXPECT_EQ(screen->GetPixel(315, 5), Colour());
}

TEST_F(SurfaceTest, NobodyBlursUntilAPaneIsSeen) {
    const FrostedPane& pane = MakeGraphic<FrostedPane>({200, 20});
    CanvasGroup& group = pane.Object().Add<CanvasGroup>();
    group.SetAlpha(0);
    const std::vector<BlurringFilter*> filters = {&ScreenBlurCapture::ForComponent(View),
                                                  &CameraBlitEffect::For(View)};
    RunFrames(40);  // longer than either interval
    CaptureScreen();
    for (BlurringFilter* const blur : filters) EXPECT_EQ(blur->Capture().GetPixel(10, 10).A, 0);
    Time::SetScale(0);
    group.SetAlpha(0.1f);
    CaptureScreen();
    for (BlurringFilter* const blur : filters)
        EXPECT_EQ(blur->Capture().GetPixel(10, 10), Colour()) << "at once, also in a pause";
}

TEST_F(SurfaceTest, OnlyTheCaptureThatCountsFramesGoesOnInAPause) {
    MakeGraphic<FrostedPane>({1, 1});
    ScreenBlurCapture& timed = ScreenBlurCapture::ForComponent(View);
    CameraBlitEffect& counting = CameraBlitEffect::For(View);
    counting.Interval = CameraBlitEffect::FixedStep;
    counting.UseDeltaTime = false;
    RunFrames(3);
    CaptureScreen();
    Time::SetScale(0);
    WhiteHalf.Overrides.Colours[Material::Tint] = pureRed;
    RunFrames(3);
    CaptureScreen();
    EXPECT_EQ(timed.Capture().GetPixel(10, 10), Colour());
    EXPECT_EQ(counting.Capture().GetPixel(10, 10), pureRed);

    counting.CaptureEnabled = false;
    WhiteHalf.SetEnabled(false);
    Material::SetSharedTexture(MaterialPropertyAccessor::BlurredScreen.Name, nullptr);
    CaptureScreen();
    const Material any;
    EXPECT_EQ(any.GetTexture(MaterialPropertyAccessor::BlurredScreen.Name)->GetPixel(10, 10), pureRed);
}

TEST_F(SurfaceTest, SurfacesShareOneReflectionOfAllButThemselves) {
    std::vector<Ref<MeshRenderer>> mirrors = {MakeSquare({32, 16}, 20), MakeSquare({32, -16}, 20)};
    for (const Ref<MeshRenderer>& mirror : mirrors) {
        mirror->OwnMaterial().Textures[Material::MainTexture];
        mirror->OwnMaterial().Colours[MaterialPropertyAccessor::WaveOffset.Name] = {2, 4, 0, 0};
        mirror->Object().Add<PlanarReflectionRenderer>().TextureHeight = 16;
    }
    PlanarReflectionRenderer::SetTextureWidth(16);
    RunFrames(2, 0.25f);
    EXPECT_EQ(PixelAt(346, 196), Colour());
    EXPECT_EQ(PixelAt(358, 196), pureBlack);
    const Ref<Texture> picture = MaterialPropertyAccessor::MainTexture.Get(mirrors[0]->Materials[0]);
    EXPECT_EQ(picture, MaterialPropertyAccessor::MainTexture.Get(mirrors[1]->Materials[0]));
    EXPECT_EQ(picture->Size(), (Vec2F{16, 16}));
    EXPECT_EQ(picture->GetPixel(1, 15), Colour()) << "the whole view is stretched over it";
    EXPECT_EQ(MaterialPropertyAccessor::WaveOffset.Get(mirrors[0]->Materials[0]), (Colour{2, 4, 1, 2}));

    WhiteHalf.Overrides.Colours[Material::Tint] = pureRed;
    RunFrames();
    EXPECT_EQ(PixelAt(346, 196), pureRed) << "each frame has a new one";
    mirrors[1]->Object().SetActive(false);
    EXPECT_FALSE(PlanarReflectionRenderer::FindReflectionCamera(View));
    EXPECT_EQ(PixelAt(346, 196), pureRed) << "the other surface makes it anew";
}

TEST_F(SurfaceTest, FramesFollowByTheirTimeAndAnAnimatorWithoutAnyStops) {
    const LogCapture log;
    Texture first, second;
    Material& material = WhiteHalf.OwnMaterial();
    MaterialPropertyAccessor::MainTexture.Set(material, first);
    auto& animator = WhiteHalf.Object().Add<MaterialFrameAnimator>();
    animator.Frames = {first, second};
    animator.FrameTime = 0.25f;
    const auto& empty = View.Object().Add<MaterialFrameAnimator>();
    for (const Texture* const expected : {&first, &first, &second, &second, &first}) {
        RunFrames(1, 0.11f);
        EXPECT_EQ(material.GetTexture(Material::MainTexture).TryGet(), expected);
    }
    EXPECT_FALSE(empty.IsPlaying);
    EXPECT_EQ(log.Lines.size(), 1u);
}

TEST_F(SurfaceTest, ParticlesInTheInterfaceGoOnInAPauseAndNoCameraShowsThem) {
    EXPECT_FALSE(MakeGraphic<UiParticleRenderer>({1, 1}).IsEnabled());
    GameObject& object = World::Get().Create("Sparks", Board.GetTransform());
    object.Add<RectTransform>();
    ParticleSystem& system = object.Add<ParticleSystem>();
    system.Rate = system.Spread = system.Direction = 0;
    system.Burst = 1;
    system.Speed = {100, 100};
    system.StartTint = system.EndTint = pureRed;
    system.IsLocal = true;
    system.Stop();
    system.Play();
    object.Add<UiParticleRenderer>();
    Time::SetScale(0);
    RunFrames(3, 0.1f);
    EXPECT_EQ(PixelAt(350, 180), pureRed);
    EXPECT_EQ(PixelAt(340, 180), pureBlack);
    View.OrthographicSize = 500;
    EXPECT_FALSE(View.Sees(system));
}

TEST_F(SurfaceTest, AFitterWritesWhatChangesIntoItsOwnCopy) {
    Material shared;
    shared.Colours[Material::Tint] = pureRed;
    RawImage& image = MakeGraphic<RawImage>({20, 10});
    image.SetSurface(shared);
    image.Rect().Scale = {2, 1, 1};
    image.Object().Add<ScreenSpaceMaterialFitter>().InstanceMaterial = true;
    RunFrames();
    EXPECT_EQ(image.Surface()->GetNumber("ScaledWidth"), 40);
    EXPECT_EQ(image.Surface()->GetNumber("PositionY"), 180);
    EXPECT_TRUE(shared.Numbers.empty());
    EXPECT_EQ(PixelAt(326, 180), pureRed);

    image.Surface()->Numbers.clear();
    Screen::SetResolution(800, 360, false);
    RunFrames();
    EXPECT_THAT(image.Surface()->Numbers,
                testing::ElementsAre(testing::Pair("PositionX", 400), testing::Pair("ScreenWidth", 800)));
    EXPECT_THROW(MaterialPropertyAccessor::Glow.Get(nullptr), NullReference);
}

TEST_F(SurfaceTest, ScreenshotsLeaveTheCameraAsItWas) {
    ScreenshotCapture& capture = View.Object().Add<ScreenshotCapture>();
    capture.Scale = 2;
    View.Background = pureRed;
    const std::unique_ptr<Texture> picture = capture.Render();
    EXPECT_EQ(picture->Size(), (Vec2F{1280, 720}));
    EXPECT_EQ(picture->GetPixel(630, 5), Colour());
    EXPECT_EQ(picture->GetPixel(650, 5).A, 0);
    EXPECT_EQ(View.Background, pureRed);
    EXPECT_FALSE(View.Target);

    View.Object().Add<ScreenshotHotkey>();
    Play("tap S\n");
    EXPECT_TRUE(std::filesystem::exists(Application::UserFolder() / ScreenshotHotkey::FileName));
}

TEST_F(SurfaceTest, LinksAreColouredLitUnderThePointerAndOpened) {
    const LogCapture log;
    Label& label = MakeGraphic<Label>({640, 360});
    const TextLinkOpener& opener = label.Object().Add<TextLinkOpener>();
    RunFrames();
    // Neither is a web address, so no test ever starts a browser.
    label.SetText("<link=file:///etc>WWWWWW</link> <link=second>WWWWWW</link> and no more");
    const auto colours = [&] {
        return std::vector{label.Characters()[0].Tint, label.Characters()[7].Tint,
                           label.Characters()[14].Tint};
    };
    Play("point 20 348\n");
    EXPECT_THAT(colours(), testing::ElementsAre(opener.HoverColour, opener.LinkColour, std::nullopt));
    Play("point 200 348\n");
    EXPECT_THAT(colours(), testing::ElementsAre(opener.LinkColour, opener.HoverColour, std::nullopt));
    Play("click 600 348\n");
    EXPECT_EQ(log.Text(), "");
    Play("click 20 348\n");
    EXPECT_THAT(log.Text(), testing::HasSubstr("no web page could be opened for the link file:///etc"));
}

TEST_F(SurfaceTest, AHighlightBreathesWhileItsControlIsSelected) {
    RawImage& highlight = MakeGraphic<RawImage>({10, 10});
    SelectionPulse& pulse = highlight.Object().Add<SelectionPulse>();
    pulse.Highlight = highlight;
    pulse.Watched = highlight.Object();
    pulse.Period = 1;
    Time::SetScale(0);
    for (int round = 0; round < 2; ++round) {
        UiSelection::Select(pulse.Watched);
        RunFrames();
        EXPECT_EQ(highlight.Colour().A, 1);
        RunFrames(1, 0.25f);
        EXPECT_NEAR(highlight.Colour().A, 0.5f, 1e-3f);
        highlight.Object().Add<SelectionClearer>().ClearSelectionIf(pulse);
        RunFrames();
        EXPECT_FALSE(highlight.IsEnabled());
    }
}

TEST_F(SurfaceTest, OnlyTheObjectOfTheDeviceInUseIsShown) {
    auto& choice = World::Get().Create("Hints").Add<InputModeObjectSwitch>();
    choice.MouseObject = World::Get().Create("Mouse");
    choice.GamepadObject = World::Get().Create("Gamepad");
    choice.SecondHidden = World::Get().Create("Other");
    const auto shown = [&] {
        return std::vector{choice.MouseObject->IsActive(), choice.GamepadObject->IsActive(),
                           choice.SecondHidden->IsActive()};
    };
    choice.Subscribe();
    EXPECT_EQ(shown(), (std::vector{true, false, false}));
    State().IsUsingGamepad.Set(true);
    EXPECT_EQ(shown(), (std::vector{false, true, false}));
    choice.SetEnabled(false);
    State().IsUsingGamepad.Set(false);
    EXPECT_EQ(shown(), (std::vector{false, true, false}));
}

}  // namespace

}  // namespace vaylorn
