#include "content/time/TimeHelpers.h"
#include "content/time/TimestampedValue.h"
#include "support/FixedClock.h"

namespace vaylorn {
namespace {

TEST(TimestampedValueTest, RunsWithTheClockUntilItIsSet) {
    FixedClock clock(DateTime(1905, 1, 1));
    TimestampedValue value;
    EXPECT_EQ(value.GetValue(), DateTime(1905, 1, 1));
    value.SetValue(DateTime(1900, 1, 1));
    EXPECT_EQ(value.GetValue(), DateTime(1900, 1, 1));
    value.Clear();
    clock.Set(DateTime(1906, 1, 1));
    EXPECT_EQ(value.GetValue(), DateTime(1906, 1, 1));
}

TEST(UnixTimeTest, CountsFrom1970) {
    EXPECT_EQ(UnixTime::ToUnixSeconds(DateTime(1970, 1, 1, 0, 1)), 60);
    EXPECT_EQ(UnixTime::FromUnixSeconds(1.0005).ToText(), "1970-01-01T00:00:01.0010000");
    EXPECT_EQ(UnixTime::FromUnixSeconds(-1), DateTime(1969, 12, 31, 23, 59, 59));
}

TEST(MonthlyExpiryTest, EndsLateOnTheDayAMonthAhead) {
    // January has no summer time where the tests run.
    const FixedClock clock(DateTime(2023, 1, 31, 9, 30));
    std::optional<DateTime> end;
    EXPECT_EQ(MonthlyExpiry::Apply(end), DateTime(2023, 2, 28, 23, 30));
    EXPECT_EQ(end, DateTime(2023, 2, 28, 23, 30));
}

}  // namespace
}  // namespace vaylorn
