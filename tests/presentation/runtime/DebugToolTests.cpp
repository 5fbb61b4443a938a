#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Gizmos.h"
#include "engine/render/Rendering.h"
#include "presentation/runtime/DebugGizmos.h"
#include "presentation/runtime/DebugOverlay.h"
#include "presentation/runtime/FrameRate.h"
#include "presentation/runtime/PersistentToggle.h"
#include "support/FontTest.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

class DebugToolTest : public FontTest {
protected:
    DebugToolTest() { Screen::SetResolution(1280, 720, false); }
    ~DebugToolTest() override { Gizmos::Show(false); }
    /// Those that have more of the colour than of any other; letters have soft edges.
    static size_t CountPixels(const Texture& picture, Colour colour) {
        size_t count = 0;
        for (int32_t i = 0; i < picture.Width() * picture.Height(); ++i) {
            const Colour pixel = picture.GetPixel(i % picture.Width(), i / picture.Width());
            count += std::max({std::abs(pixel.R - colour.R), std::abs(pixel.G - colour.G),
                               std::abs(pixel.B - colour.B)}) < 0.5f;
        }
        return count;
    }
    World& world = World::Get();
};

TEST_F(DebugToolTest, TheOverlayKeepsTheLastLines) {
    const LogCapture log;
    DebugOverlay::Log("before");
    EXPECT_THAT(log.Text(), HasSubstr("before"));
    auto& overlay = world.Create("overlay").Add<DebugOverlay>();
    for (int32_t i = 0; i <= DebugOverlay::Capacity; ++i) DebugOverlay::Log("message " + std::to_string(i));
    EXPECT_EQ(overlay.Lines[0].Text, "40: message 40");
    EXPECT_EQ(overlay.Lines[1].Text, "1: message 1");
    DebugOverlay::SetPinned(DebugOverlay::Capacity, "too far");
    DebugOverlay::SetPinned(-1, "too far");
    DebugOverlay::SetPinned(3, "speed 5");
    RunFrames();
    const std::unique_ptr<Texture> shown = CaptureScreen();
    EXPECT_GT(CountPixels(*shown, {1, 0, 0, 1}), 50u);
    EXPECT_GT(CountPixels(*shown, {0, 1, 0, 1}), 100u);

    EXPECT_FALSE(DebugOverlay::ToggleVisible());
    RunFrames();
    EXPECT_EQ(CountPixels(*CaptureScreen(), {0, 1, 0, 1}), 0u);
    DebugOverlay::Clear();
    EXPECT_EQ(overlay.Lines[0].Text, "");
    EXPECT_EQ(overlay.Pinned[3], "");
}

TEST_F(DebugToolTest, OnlyTheFirstOfItsKindStays) {
    GameObject& target = world.Create("target");
    target.SetActive(false);
    auto& toggle = world.Create("first");
    toggle.SetActive(false);
    toggle.Add<PersistentToggle>().Target = target;
    toggle.Add<DebugOverlay>();
    toggle.SetActive(true);
    EXPECT_TRUE(target.IsActive());
    toggle.Get<PersistentToggle>()->SetVisible(false);
    EXPECT_FALSE(target.IsActive());
    GameObject& second = world.Create("second");
    second.Add<PersistentToggle>();
    EXPECT_FALSE(second.Get<PersistentToggle>());
    EXPECT_TRUE(second.IsAlive());
    second.Add<DebugOverlay>();
    EXPECT_FALSE(second.IsAlive());
    EXPECT_EQ(&DebugOverlay::Instance->Object(), &toggle);
}

TEST_F(DebugToolTest, TheFrameRateHasTheColourOfItsBand) {
    GameObject& object = world.Create("rate");
    object.SetActive(false);
    auto& counter = object.Add<FrameRateCounter>();
    auto& display = object.Add<FrameRateDisplay>();
    auto& label = world.Create("text").Add<Label>();
    display.Text = label;
    const Colour colours[] = {{0, 1, 0, 1}, {1, 1, 0, 1}, {1, 0, 0, 1}};
    for (int32_t i = 0; i < 3; ++i) {
        display.Bands.emplace_back().Colour = colours[i];
        display.Bands.back().MinimumFps = std::array{50, 30, 0}[i];
    }
    const struct {
        int32_t Fps;
        const char* Text;
        Colour Shown;
    } cases[] = {{150, "99", colours[0]}, {40, "40", colours[1]}, {-5, "0", colours[2]}};
    for (const auto& [fps, text, shown] : cases) {
        display.Show(label, fps, false);
        EXPECT_EQ(label.Text(), text);
        EXPECT_EQ(label.Colour(), shown);
    }
    object.SetActive(true);
    RunFrames(1, 0);
    EXPECT_EQ(counter.Fps, 0);
    RunFrames(100, 0.02f);
    EXPECT_EQ(label.Text(), "50");
}

TEST_F(DebugToolTest, GizmosAreSeenForOneFrame) {
    EXPECT_FLOAT_EQ(DebugGizmos::DirectionAngle({0, -1}, {0, 0}), 270);
    const Transform& centre = world.Create("centre").GetTransform();
    DebugGizmos::DrawCircle(centre, 10, {1, 1, 1, 1});
    EXPECT_EQ(Gizmos::Lines().size(), 0u);
    Gizmos::Show(true);
    DebugGizmos::DrawCircle(centre, 10, {1, 1, 1, 1});
    EXPECT_EQ(Gizmos::Lines().size(), 63u);
    DebugGizmos::DrawRingSector(centre, 10, 20, 60);
    EXPECT_TRUE(Approximately(Gizmos::Lines().back().To, Vec2F::FromAngle(60, 20)));
    DebugGizmos::DrawSquare({}, 50, {0, 0, 1, 0.5f}, 1);
    world.Create("eye").Add<Camera>();
    EXPECT_GT(CountPixels(*CaptureScreen(), {0, 0, 1, 1}), 2000u);
    RunFrames();
    EXPECT_EQ(CountPixels(*CaptureScreen(), {0, 0, 1, 1}), 0u);
}

}  // namespace
}  // namespace vaylorn
