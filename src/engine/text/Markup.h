#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Values.h"

namespace vaylorn {

/// What the tags around a letter say.
struct TagStyle {
    bool IsBold = false;
    bool IsItalic = false;
    /// As a part of the text's size.
    float Size = 1;
    std::optional<Colour> Tint;
    /// Index into the links, or −1.
    int32_t Link = -1;
};

/// Reads a text letter by letter and takes the tags out.
class MarkupReader {
public:
    /// `fontSize` is what sizes without a percent sign are compared to.
    MarkupReader(std::string_view text, bool hasMarkup, float fontSize);

    /// False at the end.
    bool Next();
    char32_t Letter() const { return _letter; }
    const TagStyle& Style() const { return _style; }
    /// No tag is open.
    bool IsComplete() const { return _opened.empty(); }
    /// The names of the links so far.
    const std::vector<std::string>& Links() const { return _links; }

private:
    enum class Tag { Bold, Italic, Size, Tint, Link };
    struct Opened {
        Tag Kind;
        TagStyle Before;
    };

    /// False when the text at the present place is no tag.
    bool TakeTag();
    bool Open(Tag kind, const std::string& value);
    bool Close(Tag kind);
    static void CopyPart(Tag kind, const TagStyle& from, TagStyle& to);

    std::u32string _text;
    size_t _next = 0;
    bool _hasMarkup;
    float _fontSize;
    char32_t _letter = 0;
    TagStyle _style;
    std::vector<Opened> _opened;
    std::vector<std::string> _links;
};

}  // namespace vaylorn
