#pragma once

#include <string_view>

namespace vaylorn {

/// "Quality" for "vaylorn::Quality"; the arguments of a template stay as they are.
constexpr std::string_view WithoutScope(std::string_view type) {
    const size_t scope = type.rfind("::", type.find('<'));
    return scope == std::string_view::npos ? type : type.substr(scope + 2);
}

/// The bare name of a class as its declaration spells it: `TypeName<vaylorn::Quality>()` is "Quality".
template <class T>
constexpr std::string_view TypeName() {
    const std::string_view text = __PRETTY_FUNCTION__;
    const size_t start = text.find("T = ") + 4;
    return WithoutScope(text.substr(start, text.find_first_of(";]", start) - start));
}

}  // namespace vaylorn
