#pragma once

#include <algorithm>
#include <cmath>

#include "engine/base/Values.h"

namespace vaylorn {

/// But for what is lost when a colour is kept as four bytes.
MATCHER_P(IsColour, expected, "") {
    *result_listener << arg.ToHex();
    return std::max({std::abs(arg.R - expected.R), std::abs(arg.G - expected.G), std::abs(arg.B - expected.B),
                     std::abs(arg.A - expected.A)}) < 0.01f;
}

constexpr Colour red = {1, 0, 0, 1};
constexpr Colour green = {0, 1, 0, 1};
constexpr Colour blue = {0, 0, 1, 1};
constexpr Colour white = {1, 1, 1, 1};
constexpr Colour black = {0, 0, 0, 1};

}  // namespace vaylorn
