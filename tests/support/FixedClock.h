#pragma once

#include "engine/base/DateTime.h"

namespace vaylorn {

/// Stops the clock at one time while it lives.
class FixedClock {
public:
    explicit FixedClock(DateTime time) { Set(time); }
    ~FixedClock() { DateTime::SetClock({}); }
    FixedClock(const FixedClock&) = delete;
    FixedClock& operator=(const FixedClock&) = delete;

    void Set(DateTime time) {
        DateTime::SetClock([time] { return time; });
    }
};

}  // namespace vaylorn
