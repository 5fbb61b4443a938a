#pragma once

#include <atomic>

#include "engine/base/DateTime.h"

namespace vaylorn {

/// A time that runs with the clock until one is set. Safe on every thread.
class TimestampedValue {
public:
    /// The game's clock: whatever stamps a time reads it.
    static TimestampedValue& Shared();

    DateTime GetValue() const;
    void SetValue(DateTime value) { _ticks = value.Ticks; }
    void Clear() { _ticks = 0; }

private:
    std::atomic<int64_t> _ticks = 0;
};

}  // namespace vaylorn
