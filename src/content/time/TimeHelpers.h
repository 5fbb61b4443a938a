#pragma once

#include <optional>

#include "engine/base/DateTime.h"

namespace vaylorn {

/// Seconds since the start of 1970; of whatever time zone the date is in.
class UnixTime {
public:
    static double ToUnixSeconds(DateTime time);
    /// To the nearest millisecond.
    static DateTime FromUnixSeconds(double seconds);
};

/// What ends in a month: always in the last hour of a day.
class MonthlyExpiry {
public:
    static DateTime Apply(std::optional<DateTime>& target);
};

}  // namespace vaylorn
