#include "content/time/TimestampedValue.h"

namespace vaylorn {

TimestampedValue& TimestampedValue::Shared() {
    static TimestampedValue shared;
    return shared;
}

DateTime TimestampedValue::GetValue() const {
    const DateTime value(_ticks);
    return value == DateTime() ? DateTime::Now() : value;
}

}  // namespace vaylorn
