#include "ui/menus/SaveVersions.h"

namespace vaylorn {
namespace {

TEST(SaveVersionsTest, EachPartCountsOnItsOwn) {
    for (const char* version : {"1.0.9", "1.1.6", "1.2.0", "0.9.0", "2.0.0", "1.1", ""})
        EXPECT_TRUE(SaveVersions::IsCompatible(version)) << version;
    for (const char* version : {"1.1.5", "1.0.3", "0.1.0", "a.b.c", "1.2.x"})
        EXPECT_FALSE(SaveVersions::IsCompatible(version)) << version;
    EXPECT_TRUE(SaveVersions::IsTrial("1.1.9.4"));
    for (const char* version : {"1.2.0.0", "1.1.9", "x.1.9.4"})
        EXPECT_FALSE(SaveVersions::IsTrial(version)) << version;
}

}  // namespace
}  // namespace vaylorn
