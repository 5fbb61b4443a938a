#include <gmock/gmock.h>

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "support/Allocations.h"
#include "support/GameTest.h"

namespace vaylorn {
namespace {

/// Lets the game do its share of the drawing.
struct BlindPainter final : Painter {
    Vec2F TargetSize() const override { return Screen::Size(); }
    void DrawTriangles(const Texture*, std::span<const Vertex>, std::span<const int32_t>,
                       BlendMode) override {}
    void PushClip(const RectF&) override {}
    void PopClip() override {}
};

class SteadyFrameTest : public GameTest {
protected:
    /// What happens now and then may allocate; what is done in every frame or at every tick leaves no such
    /// gap.
    static bool FindsFramesWithoutAllocation(int count) {
        const std::vector<Ref<Canvas>> canvases = World::Get().FindAll<Canvas>();
        BlindPainter painter;
        int quietFrames = 0;
        size_t before = allocations;
        const auto isQuiet = [&] {
            Camera::Main()->Draw(painter);
            for (const Ref<Canvas>& canvas : canvases) {
                if (canvas && canvas->IsActiveAndEnabled()) canvas->DrawOverlay(painter);
            }
            quietFrames = std::exchange(before, allocations) == allocations ? quietFrames + 1 : 0;
            return quietFrames > count;
        };
        return WaitFor(isQuiet, 30) && Time::Scale() > 0;
    }
};

TEST_F(SteadyFrameTest, NothingIsAllocatedUnderWayNorBetweenTheShotsOfAFight) {
    const LogCapture log;
    const size_t atStart = allocations;
    StartGame();
    ASSERT_GT(allocations, atStart);
    PlayVoyage(
        "play @to-sea\ngrant Quiet Watch 1\ngrant Hull at Its Best 10000\ngrant Hull 10000\n"
        "move 55350 -70500 180\ndown W\nframes 120\n");
    EXPECT_TRUE(FindsFramesWithoutAllocation(120)) << "under way";

    PlayVoyage(
        "up W\nplay @gate-at-home\nplay @to-the-slack\nmove Toll/Station 0 -3000\n"
        "wait 3000 thing Gunboat/Hull\nmove Gunboat/Hull 0 450\nwait 900 quality Hostile Company = 1\n");
    // Shots and splinters leave no longer gap.
    EXPECT_TRUE(FindsFramesWithoutAllocation(40)) << "in a fight";
    Play("wait 1 quality Hostile Company = 1\n");
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("steps:")));
}

}  // namespace
}  // namespace vaylorn
