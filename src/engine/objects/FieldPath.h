#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"

namespace vaylorn {

/// A field as files name it, seen from some object: "Panel/List/Label.Colour.A" is the way down to an object,
/// its component, the field and perhaps parts of it; "Panel/active" is the object's own switch.
struct FieldPath {
    std::string Way;
    std::vector<std::string> Names;

    explicit FieldPath(std::string_view path) {
        const size_t slash = path.rfind('/');
        const size_t start = slash == std::string_view::npos ? 0 : slash + 1;
        Way = path.substr(0, start == 0 ? 0 : slash);
        Names = Split(path.substr(start), ".");
    }
};

}  // namespace vaylorn
