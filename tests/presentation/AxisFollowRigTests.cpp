#include "presentation/animation/motion/AxisFollowRig.h"
#include "support/InputTest.h"

namespace vaylorn {
namespace {

class AxisFollowRigTest : public InputTest {
protected:
    AxisFollowRigTest() {
        View.Target = World::Get().Create("Eye");
        RunFrames();
    }
    float Angle() const { return View.GetTransform().Angle; }
    Vec3F Eye() const { return View.Target->GetTransform().WorldPosition(); }

    AxisFollowRig& View = World::Get().Create("Globe").Add<AxisFollowRig>();
};

TEST_F(AxisFollowRigTest, ItTurnsOnlyWhileTheWorldIsDragged) {
    Do("point 100 100\nframes 1\npoint 200 100\nframes 1");
    EXPECT_EQ(Angle(), 0);
    Do("down Left Mouse Button\nframes 1\npoint 250 100\nframes 1\nup Left Mouse Button\nframes 1");
    EXPECT_NEAR(Angle(), 30, 1e-3f);
    Do("point 300 100\nframes 1");
    EXPECT_NEAR(Angle(), 30, 1e-3f);
    View.ResetView();
    Do("down Left Mouse Button\nframes 1\npoint 300 200\nframes 1\nup Left Mouse Button\nframes 1");
    EXPECT_NEAR(View.GetTransform().Scale.Y, 0.5f, 1e-3f) << "tipped over by 60 degrees";
}

TEST_F(AxisFollowRigTest, SomethingTrailsAfterThePointThatTheWheelMoves) {
    Do("scroll 5\nframes 1");
    EXPECT_THAT(Eye().Y, testing::AllOf(testing::Gt(0), testing::Lt(30)));
    RunFrames(200);
    EXPECT_NEAR(Eye().Y, 30, 0.1f);
    View.ResetView();
    RunFrames(200);
    EXPECT_NEAR(Eye().Y, 0, 0.1f);
}

}  // namespace
}  // namespace vaylorn
