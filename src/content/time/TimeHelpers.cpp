#include "content/time/TimeHelpers.h"

#include <cmath>
#include <ctime>

#include "content/time/TimestampedValue.h"

namespace vaylorn {

namespace {

const DateTime epoch(1970, 1, 1);

bool IsSummerTime(DateTime time) {
    const std::time_t seconds = std::chrono::system_clock::to_time_t(time.ToSystem());
    std::tm local{};
    return localtime_r(&seconds, &local) && local.tm_isdst > 0;
}

}  // namespace

double UnixTime::ToUnixSeconds(DateTime time) { return time.SecondsSince(epoch); }

DateTime UnixTime::FromUnixSeconds(double seconds) {
    return epoch.AddSeconds(std::round(seconds * 1000) / 1000);
}

DateTime MonthlyExpiry::Apply(std::optional<DateTime>& target) {
    const DateTime now = TimestampedValue::Shared().GetValue();
    DateTime end = now.AddMonths(1);
    if (IsSummerTime(now)) end = end.AddHours(1);
    target = end.AddHours(23 - end.Hour());
    return *target;
}

}  // namespace vaylorn
