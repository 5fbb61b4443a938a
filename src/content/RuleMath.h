#pragma once

#include <cstdint>

namespace vaylorn {

class RuleMath {
public:
    static constexpr bool IsBetweenInclusive(int32_t value, int32_t min, int32_t max) {
        return min <= value && value <= max;
    }
    /// Calls `action(0)`, `action(1)` and so on.
    template <class Action>
    static void RepeatForCount(int32_t count, Action action) {
        for (int32_t i = 0; i < count; ++i) action(i);
    }
};

}  // namespace vaylorn
