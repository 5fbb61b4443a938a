#pragma once

#include <string_view>

#include "engine/base/Scratch.h"

namespace vaylorn {

/// The parts between the separators, one at least, as views of the text.
inline Scratch<std::string_view> SplitInPlace(std::string_view text, char separator) {
    Scratch<std::string_view> parts;
    for (size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1)) {
        parts.push_back(text.substr(0, end));
    }
    parts.push_back(text);
    return parts;
}

/// A field as files name it, seen from some object: "Panel/List/Label.Colour.A" is the way down to an object,
/// its component, the field and perhaps parts of it; "Panel/active" is the object's own switch.
struct FieldPath {
    // Parts of the text that it was made from.
    std::string_view Way;
    Scratch<std::string_view> Names;

    explicit FieldPath(std::string_view path) {
        const size_t slash = path.rfind('/');
        const size_t start = slash == std::string_view::npos ? 0 : slash + 1;
        Way = path.substr(0, start == 0 ? 0 : slash);
        Names = SplitInPlace(path.substr(start), '.');
    }
};

}  // namespace vaylorn
