#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace vaylorn {

/// A local date and time, counted in steps of 100 ns since the year 1. The default, the zero date, means
/// unset.
class DateTime {
public:
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerDay = 86'400 * TicksPerSecond;

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks) : Ticks(ticks) {}
    /// Throws `InvalidArgument` for a date that is not in the calendar (years 1 to 9999).
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    /// The shared clock; safe on every thread.
    static DateTime Now();
    /// Replaces the shared clock; an empty function brings the real one back.
    static void SetClock(std::function<DateTime()> clock);

    /// To and from the system's clock, which knows no time zones.
    static DateTime FromSystem(std::chrono::system_clock::time_point time);
    std::chrono::system_clock::time_point ToSystem() const;

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    /// 0 is Sunday.
    int DayOfWeek() const;

    DateTime AddSeconds(double seconds) const;
    DateTime AddHours(double hours) const { return AddSeconds(hours * 3600); }
    DateTime AddDays(double days) const { return AddSeconds(days * 86'400); }
    /// The day is clamped to the length of the month it lands in.
    DateTime AddMonths(int months) const;
    double SecondsSince(DateTime earlier) const;

    /// `pattern` as of strftime, with English names.
    std::string Format(const std::string& pattern) const;
    /// "2026-12-26T04:49:18.1234567": sorts as text and keeps every tick.
    std::string ToText() const;
    static std::optional<DateTime> Parse(std::string_view text);

    auto operator<=>(const DateTime&) const = default;

    int64_t Ticks = 0;
};

}  // namespace vaylorn
