#pragma once

#include <cstdint>
#include <string>

namespace vaylorn {

/// The calendar that the player reads.
class ShipCalendar {
public:
    /// "14th of March 1905" for day 0; the short form leaves the year out.
    static std::string Date(int32_t day, bool isLong);
    /// "On the 14th of March: …".
    static std::string Dated(const std::string& text, int32_t day);
};

}  // namespace vaylorn
