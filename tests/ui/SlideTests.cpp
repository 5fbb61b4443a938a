#include "support/InterfaceTest.h"
#include "ui/Slides.h"
#include "ui/UiTypes.h"

namespace vaylorn {
namespace {

using SlideTest = InterfaceTest;

TEST_F(SlideTest, PlacesGoOnWhileTheGameIsPausedAndAnglesDoNot) {
    RectTransform& marker = MakeRect("marker", {10, 10});
    auto& place = marker.Object().Add<AnchoredSlide>();
    auto& angle = marker.Object().Add<RotationSlide>();
    place.To = {100, 20};
    angle.ToAngle = 90;
    RunFrames();
    EXPECT_EQ(marker.AnchoredPosition(), (Vec2F{100, 20}));
    EXPECT_FLOAT_EQ(marker.Angle, 90);

    Time::SetScale(0);
    place.CreateSlideTween(0.5f);
    angle.CreateRotateTween(0.5f);
    RunFrames(5);
    EXPECT_EQ(marker.AnchoredPosition(), (Vec2F{50, 10}));
    EXPECT_FLOAT_EQ(marker.Angle, 90);
}

}  // namespace
}  // namespace vaylorn
