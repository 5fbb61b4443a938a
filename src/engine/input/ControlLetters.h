#pragma once

namespace vaylorn {

/// What Control and A write, as in a terminal. It lies among the letters that were typed, so that those
/// behind it take the place of what it selects.
constexpr char selectAllLetter = 1;

}  // namespace vaylorn
