#include "engine/base/DateTime.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <mutex>

#include "engine/base/Errors.h"

namespace vaylorn {

namespace {

using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

const sys_days firstDay = sys_days(std::chrono::year(1) / 1 / 1);
constexpr int64_t lastTick = 3'155'378'975'999'999'999;

std::mutex clockMutex;
std::function<DateTime()> replacedClock;
std::atomic<bool> isClockReplaced = false;

year_month_day Calendar(int64_t ticks) { return firstDay + days(ticks / DateTime::TicksPerDay); }

std::tm Parts(DateTime date) {
    std::tm parts{};
    parts.tm_year = date.Year() - 1900;
    parts.tm_mon = date.Month() - 1;
    parts.tm_mday = date.Day();
    parts.tm_hour = date.Hour();
    parts.tm_min = date.Minute();
    parts.tm_sec = date.Second();
    parts.tm_wday = date.DayOfWeek();
    parts.tm_yday =
        static_cast<int>((date.Ticks - DateTime(date.Year(), 1, 1).Ticks) / DateTime::TicksPerDay);
    parts.tm_isdst = -1;
    return parts;
}

DateTime Checked(double ticks) {
    if (!(ticks >= 0 && ticks <= static_cast<double>(lastTick))) {
        throw InvalidArgument("a date outside the years 1 to 9999");
    }
    return DateTime(static_cast<int64_t>(ticks));
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    const year_month_day date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                              std::chrono::day(static_cast<unsigned>(day)));
    if (year < 1 || year > 9999 || month < 1 || day < 1 || !date.ok() || hour < 0 || hour > 23 ||
        minute < 0 || minute > 59 || second < 0 || second > 59) {
        throw InvalidArgument("no such date or time");
    }
    const int64_t dayNumber = (sys_days(date) - firstDay).count();
    Ticks = ((dayNumber * 24 + hour) * 60 + minute) * 60 * TicksPerSecond + second * TicksPerSecond;
}

DateTime DateTime::Now() {
    if (!isClockReplaced) return FromSystem(std::chrono::system_clock::now());
    std::function<DateTime()> clock;
    {
        const std::lock_guard lock(clockMutex);
        clock = replacedClock;
    }
    return clock ? clock() : FromSystem(std::chrono::system_clock::now());
}

void DateTime::SetClock(std::function<DateTime()> clock) {
    const std::lock_guard lock(clockMutex);
    replacedClock = std::move(clock);
    isClockReplaced = bool(replacedClock);
}

DateTime DateTime::FromSystem(std::chrono::system_clock::time_point time) {
    const auto second = std::chrono::floor<std::chrono::seconds>(time);
    // Whatever is loaded asks for the time of its making, thousands of times a second.
    thread_local std::time_t known = -1;
    thread_local int64_t knownTicks = 0;
    if (const std::time_t seconds = second.time_since_epoch().count(); seconds != known) {
        std::tm local{};
        localtime_r(&seconds, &local);
        knownTicks = DateTime(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour,
                              local.tm_min, std::min(local.tm_sec, 59))
                         .Ticks;
        known = seconds;
    }
    return DateTime(knownTicks + std::chrono::nanoseconds(time - second).count() / 100);
}

std::chrono::system_clock::time_point DateTime::ToSystem() const {
    std::tm local = Parts(*this);
    const std::time_t seconds = std::mktime(&local);
    return std::chrono::system_clock::from_time_t(seconds) +
           std::chrono::nanoseconds(Ticks % TicksPerSecond * 100);
}

int DateTime::Year() const { return static_cast<int>(Calendar(Ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(Ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(Ticks).day())); }
int DateTime::Hour() const { return static_cast<int>(Ticks / TicksPerSecond / 3600 % 24); }
int DateTime::Minute() const { return static_cast<int>(Ticks / TicksPerSecond / 60 % 60); }
int DateTime::Second() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }
int DateTime::DayOfWeek() const { return static_cast<int>((Ticks / TicksPerDay + 1) % 7); }

DateTime DateTime::AddSeconds(double seconds) const {
    const double ticks = std::nearbyint(seconds * TicksPerSecond);
    Checked(static_cast<double>(Ticks) + ticks);
    return DateTime(std::clamp<int64_t>(Ticks + static_cast<int64_t>(ticks), 0, lastTick));
}

DateTime DateTime::AddMonths(int months) const {
    const int64_t month = int64_t{Year()} * 12 + Month() - 1 + months;
    const int64_t year = month / 12;
    if (month < 12 || year > 9999) throw InvalidArgument("a date outside the years 1 to 9999");
    const auto first =
        std::chrono::year(static_cast<int>(year)) / std::chrono::month(static_cast<unsigned>(month % 12 + 1));
    const int length = static_cast<int>(static_cast<unsigned>((first / std::chrono::last).day()));
    const DateTime date(static_cast<int>(year), static_cast<int>(month % 12 + 1), std::min(Day(), length));
    return DateTime(date.Ticks + Ticks % TicksPerDay);
}

double DateTime::SecondsSince(DateTime earlier) const {
    return static_cast<double>(Ticks - earlier.Ticks) / TicksPerSecond;
}

std::string DateTime::Format(const std::string& pattern) const {
    if (pattern.empty()) return "";
    const std::tm parts = Parts(*this);
    char text[256];
    return std::string(text, std::strftime(text, sizeof text, pattern.c_str(), &parts));
}

std::string DateTime::ToText() const {
    char text[64];
    std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02d.%07d", Year(), Month(), Day(), Hour(),
                  Minute(), Second(), static_cast<int>(Ticks % TicksPerSecond));
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    const std::string copy(text);
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, read = 0;
    const int parts = std::sscanf(copy.c_str(), "%4d-%2d-%2d%n%*1[T ]%2d:%2d:%2d%n", &year, &month, &day,
                                  &read, &hour, &minute, &second, &read);
    if (parts != 3 && parts != 6) return std::nullopt;
    int64_t fraction = 0;
    std::string_view rest = text.substr(static_cast<size_t>(read));
    if (rest.starts_with('.')) {
        rest.remove_prefix(1);
        for (int64_t unit = TicksPerSecond / 10; !rest.empty(); unit /= 10, rest.remove_prefix(1)) {
            if (rest[0] < '0' || rest[0] > '9') return std::nullopt;
            fraction += (rest[0] - '0') * unit;
        }
    }
    if (!rest.empty()) return std::nullopt;
    try {
        return DateTime(DateTime(year, month, day, hour, minute, second).Ticks + fraction);
    } catch (const InvalidArgument&) {
        return std::nullopt;
    }
}

}  // namespace vaylorn
