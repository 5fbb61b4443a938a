#pragma once

#include <string_view>

namespace vaylorn {

/// The bare name of a class as its declaration spells it: `TypeName<vaylorn::Quality>()` is "Quality".
template <class T>
constexpr std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;
    const size_t start = text.find("T = ") + 4;
    text = text.substr(start, text.find_first_of(";]", start) - start);
    const std::string_view arguments = text.substr(0, text.find('<'));
    const size_t scope = arguments.rfind("::");
    return scope == std::string_view::npos ? text : text.substr(scope + 2);
}

}  // namespace vaylorn
