#include "presentation/MathUtilities.h"

namespace vaylorn {
namespace {

TEST(MathUtilitiesTest, KeepsItsConventions) {
    EXPECT_EQ(MathUtilities::LayerBit(9), 512);
    EXPECT_EQ(MathUtilities::LayerBit(10), -1);
    EXPECT_FLOAT_EQ(MathUtilities::AngleDegrees(1, 0), 360);
    EXPECT_FLOAT_EQ(MathUtilities::AngleDegrees(0, -1), 270);
    EXPECT_EQ(MathUtilities::MirrorSum({2, 0}, {-1, 0}), Vec3F(-1, 0));
    EXPECT_TRUE(MathUtilities::BoundsOverlap({0, 0, 1, 1}, {1, 1, 1, 1}));
}

}  // namespace
}  // namespace vaylorn
