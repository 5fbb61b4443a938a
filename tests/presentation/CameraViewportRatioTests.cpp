#include "presentation/camera/CameraViewportRatio.h"

#include "engine/platform/Screen.h"
#include "presentation/camera/ViewportRatioTools.h"
#include "support/InputTest.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

class CameraViewportRatioTest : public InputTest {
protected:
    CameraViewportRatioTest() : Eye(world.Create("eye").Add<Camera>()) {}
    ~CameraViewportRatioTest() override { Screen::SetResolution(1280, 720, false); }

    World& world = World::Get();
    Camera& Eye;
};

TEST_F(CameraViewportRatioTest, FitsTheLargestViewportAtItsAnchor) {
    const struct {
        int32_t Width, Height;
        Vec2F Ratio;
        ViewportAnchor Anchor;
        RectF Viewport;
    } cases[] = {
        {1920, 1080, {16, 9}, ViewportAnchor::Middle, {0, 0, 1, 1}},
        {1920, 1080, {4, 3}, ViewportAnchor::Middle, {0.125f, 0, 0.75f, 1}},
        {1920, 1080, {4, 3}, ViewportAnchor::Left, {0, 0, 0.75f, 1}},
        {1920, 1080, {4, 3}, ViewportAnchor::Right, {0.25f, 0, 0.75f, 1}},
        {1280, 1024, {16, 9}, ViewportAnchor::Top, {0, 0.296875f, 1, 0.703125f}},
        {1280, 1024, {0, 9}, ViewportAnchor::Top, {0, 0, 1, 1}},
    };
    for (const auto& [width, height, ratio, anchor, viewport] : cases) {
        Eye.Viewport = {0, 0, 1, 1};
        Screen::SetResolution(width, height, false);
        auto& fitter = world.Create("fitter").Add<CameraViewportRatio>();
        fitter.Ratio = ratio;
        fitter.FindCamerasOnStart = false;
        fitter.Entries.emplace_back(Eye, Vec2F()).Anchor = anchor;
        RunFrames();
        EXPECT_NEAR(Eye.Viewport.X, viewport.X, 1e-6f);
        EXPECT_NEAR(Eye.Viewport.Y, viewport.Y, 1e-6f);
        EXPECT_NEAR(Eye.Viewport.Width, viewport.Width, 1e-6f);
        EXPECT_NEAR(Eye.Viewport.Height, viewport.Height, 1e-6f);
        world.Destroy(fitter.Object());
    }
}

TEST_F(CameraViewportRatioTest, PaintsTheBarsBehindAllCameras) {
    auto& fitter = world.Create("fitter").Add<CameraViewportRatio>();
    fitter.Ratio = {1, 1};
    Eye.Depth = -100;
    const LogCapture log;
    RunFrames();
    EXPECT_THAT(log.Text(), HasSubstr("eye (Camera)"));
    fitter.BackgroundColour = {1, 0, 0, 1};
    Eye.Viewport = {0, 0, 1, 1};
    fitter.Entries = fitter.CollectSceneCameras();
    RunFrames();
    ASSERT_EQ(fitter.Entries.size(), 1u);
    EXPECT_EQ(fitter.BackgroundCamera->Viewport, (RectF{0, 0, 1, 1}));
    EXPECT_EQ(fitter.BackgroundCamera->Background, (Colour{1, 0, 0, 1}));
    // An unknown anchor leaves the point as it was set.
    fitter.Entries[0].Anchor = static_cast<ViewportAnchor>(9);
    fitter.SetAnchorPoint(Eye, {1, 0});
    fitter.ApplyAll();
    EXPECT_FLOAT_EQ(Eye.Viewport.XMax(), 1);
    world.Destroy(Eye.Object());
    RunFrames();
    fitter.RemoveMissingCameras();
    EXPECT_TRUE(fitter.Entries.empty());
}

TEST_F(CameraViewportRatioTest, TheToggleEasesAfterItsFirstPress) {
    auto& fitter = world.Create("fitter").Add<CameraViewportRatio>();
    auto& toggle = fitter.Object().Add<ViewportRatioToggle>();
    toggle.Target = fitter;
    RunFrames(3);
    EXPECT_EQ(fitter.Ratio, (Vec2F{16, 9}));
    Do("click 30 690");
    EXPECT_TRUE(toggle.ShowingWide);
    Do("click 30 690");
    RunFrames(30);
    EXPECT_TRUE(Approximately(fitter.Ratio, {5, 4}));
}

TEST_F(CameraViewportRatioTest, ThePanelStepsAndTakesWhatIsTyped) {
    auto& fitter = world.Create("fitter").Add<CameraViewportRatio>();
    auto& panel = fitter.Object().Add<ViewportRatioDebugPanel>();
    panel.Target = fitter;
    panel.Presets = {{4, 3}, {5, 4}, {21, 9}};
    panel.GroupOne = {Eye};
    RunFrames();
    EXPECT_FALSE(Eye.IsEnabled());
    Do("click 20 640");
    EXPECT_EQ(fitter.Ratio, (Vec2F{21, 9}));
    Do("click 20 535");
    EXPECT_TRUE(Eye.IsEnabled());
    Do("click 20 675\ntap Backspace\ntype 2.5");
    EXPECT_EQ(fitter.Ratio, (Vec2F{22.5f, 9}));
    Do("click 50 435\ntype 51");
    EXPECT_NEAR(fitter.BackgroundColour.G, 0.2f, 1e-6f);
}

}  // namespace
}  // namespace vaylorn
