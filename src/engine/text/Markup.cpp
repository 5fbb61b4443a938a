#include "engine/text/Markup.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr float smallestPart = 0.05f;
constexpr float largestPart = 20;

}  // namespace

MarkupReader::MarkupReader(std::string_view text, bool hasMarkup, float fontSize)
    : _text(ToCodePoints(text)), _hasMarkup(hasMarkup), _fontSize(fontSize) {}

bool MarkupReader::Next() {
    while (_hasMarkup && _next < _text.size() && _text[_next] == '<' && TakeTag()) continue;
    if (_next >= _text.size()) return false;
    _letter = _text[_next++];
    return true;
}

bool MarkupReader::TakeTag() {
    const size_t end = _text.find('>', _next);
    if (end == std::u32string::npos) return false;
    std::string content = ToUtf8(std::u32string_view(_text).substr(_next + 1, end - _next - 1));
    const bool isClosing = content.starts_with('/');
    if (isClosing) content.erase(0, 1);
    const size_t equals = std::min(content.find('='), content.size());
    const std::string name = content.substr(0, equals);
    const std::string value = equals < content.size() ? content.substr(equals + 1) : "";

    static constexpr std::pair<std::string_view, Tag> tags[] = {{"b", Tag::Bold},     {"i", Tag::Italic},
                                                                {"size", Tag::Size},  {"colour", Tag::Tint},
                                                                {"color", Tag::Tint}, {"link", Tag::Link}};
    const auto known = std::ranges::find(tags, name, [](const auto& tag) { return tag.first; });
    if (known == std::end(tags)) return false;
    if (isClosing ? !Close(known->second) : !Open(known->second, value)) return false;
    _next = end + 1;
    return true;
}

bool MarkupReader::Open(Tag kind, const std::string& value) {
    TagStyle style = _style;
    if (kind == Tag::Bold || kind == Tag::Italic) {
        if (!value.empty()) return false;
        (kind == Tag::Bold ? style.IsBold : style.IsItalic) = true;
    } else if (kind == Tag::Size) {
        const bool isPart = value.ends_with('%');
        const std::optional<double> number = ParseDouble(value.substr(0, value.size() - (isPart ? 1 : 0)));
        if (!number || !(*number > 0)) return false;
        const double part = isPart ? *number / 100 : *number / _fontSize;
        style.Size = static_cast<float>(std::clamp<double>(part, smallestPart, largestPart));
    } else if (kind == Tag::Tint) {
        try {
            style.Tint = Colour::FromHex(value);
        } catch (const FormatError&) {
            return false;
        }
    } else {
        style.Link = static_cast<int32_t>(_links.size());
        _links.push_back(value);
    }
    _opened.push_back({kind, _style});
    _style = style;
    return true;
}

bool MarkupReader::Close(Tag kind) {
    const auto opened = std::find_if(_opened.rbegin(), _opened.rend(),
                                     [&](const Opened& candidate) { return candidate.Kind == kind; });
    if (opened == _opened.rend()) return false;
    // Tags may overlap: only what this one changed goes back.
    CopyPart(kind, opened->Before, _style);
    _opened.erase(std::next(opened).base());
    return true;
}

void MarkupReader::CopyPart(Tag kind, const TagStyle& from, TagStyle& to) {
    if (kind == Tag::Bold) to.IsBold = from.IsBold;
    if (kind == Tag::Italic) to.IsItalic = from.IsItalic;
    if (kind == Tag::Size) to.Size = from.Size;
    if (kind == Tag::Tint) to.Tint = from.Tint;
    if (kind == Tag::Link) to.Link = from.Link;
}

}  // namespace vaylorn
