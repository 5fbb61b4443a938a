#pragma once

#include <string>
#include <string_view>

namespace vaylorn {

/// A name that the player typed, without the signs that would turn it into tags and tokens in the texts that
/// tell of it.
inline std::string PlainName(std::string name) {
    constexpr std::string_view notInNames = "<>[]{}";
    std::erase_if(name, [=](char sign) { return notInNames.find(sign) != notInNames.npos; });
    return name;
}

}  // namespace vaylorn
