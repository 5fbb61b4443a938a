#include "engine/base/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace vaylorn {

namespace {

constexpr char32_t replacementCharacter = 0xFFFD;

/// The code point at `position`, which moves behind it.
char32_t NextCodePoint(std::string_view text, size_t& position) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(position++);
    if (first < 0x80) return first;
    const size_t more = first >= 0xF0 && first < 0xF5   ? 3
                        : first >= 0xE0 && first < 0xF0 ? 2
                        : first >= 0xC2 && first < 0xE0 ? 1
                                                        : 0;
    if (more == 0) return replacementCharacter;
    char32_t point = first & (0x3F >> more);
    for (size_t i = 0; i < more; ++i) {
        if (position >= text.size() || (byte(position) & 0xC0) != 0x80) return replacementCharacter;
        point = point << 6 | (byte(position++) & 0x3F);
    }
    const bool isOverlong = (more == 2 && point < 0x800) || (more == 3 && point < 0x10000);
    const bool isSurrogate = point >= 0xD800 && point < 0xE000;
    return isOverlong || isSurrogate || point > 0x10FFFF ? replacementCharacter : point;
}

void AppendUtf8(std::string& text, char32_t point) {
    const auto put = [&](char32_t byte) { text.push_back(static_cast<char>(byte)); };
    if (point < 0x80) {
        put(point);
    } else if (point < 0x800) {
        put(0xC0 | point >> 6), put(0x80 | (point & 0x3F));
    } else if (point < 0x10000) {
        put(0xE0 | point >> 12), put(0x80 | (point >> 6 & 0x3F)), put(0x80 | (point & 0x3F));
    } else {
        put(0xF0 | point >> 18), put(0x80 | (point >> 12 & 0x3F)), put(0x80 | (point >> 6 & 0x3F)),
            put(0x80 | (point & 0x3F));
    }
}

char32_t LowerOf(char32_t c) {
    if (c < 0x80) return c >= 'A' && c <= 'Z' ? c + 32 : c;
    if (c >= 0xC0 && c <= 0xDE && c != 0xD7) return c + 32;
    if (c == 0x178) return 0xFF;
    if ((c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17E)) return c % 2 == 1 ? c + 1 : c;
    if (c >= 0x100 && c <= 0x17F && c != 0x130 && c != 0x138) return c | 1;
    if (c >= 0x391 && c <= 0x3A9) return c + 32;
    if (c >= 0x410 && c <= 0x42F) return c + 32;
    if (c >= 0x400 && c <= 0x40F) return c + 80;
    return c;
}

char32_t UpperOf(char32_t c) {
    if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 32 : c;
    if (c >= 0xE0 && c <= 0xFE && c != 0xF7) return c - 32;
    if (c == 0xFF) return 0x178;
    if ((c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17E)) return c % 2 == 0 ? c - 1 : c;
    if (c >= 0x100 && c <= 0x17F && c != 0x131 && c != 0x138 && c != 0x149 && c != 0x17F) return c & ~1u;
    if (c >= 0x3B1 && c <= 0x3C9 && c != 0x3C2) return c - 32;
    if (c >= 0x430 && c <= 0x44F) return c - 32;
    if (c >= 0x450 && c <= 0x45F) return c - 80;
    return c;
}

template <class Change>
std::string Mapped(std::string_view text, Change change) {
    std::string result;
    result.reserve(text.size());
    for (size_t position = 0; position < text.size();)
        AppendUtf8(result, change(NextCodePoint(text, position)));
    return result;
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Number value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || text.empty()) return std::nullopt;
    return value;
}

template <class Number>
std::string ShortestText(Number value) {
    char text[64];
    return std::string(text, std::to_chars(text, text + sizeof text, value).ptr);
}

}  // namespace

std::string ToLower(std::string_view text) { return Mapped(text, LowerOf); }
std::string ToUpper(std::string_view text) { return Mapped(text, UpperOf); }

std::string Capitalized(std::string_view text) {
    if (text.empty()) return "";
    size_t position = 0;
    std::string result;
    AppendUtf8(result, UpperOf(NextCodePoint(text, position)));
    return result.append(text.substr(position));
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) { return ToLower(a) == ToLower(b); }

bool ContainsIgnoringCase(std::string_view text, std::string_view part) {
    return ToLower(text).find(ToLower(part)) != std::string::npos;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\f\v";
    const size_t start = text.find_first_not_of(blanks);
    if (start == std::string_view::npos) return {};
    return text.substr(start, text.find_last_not_of(blanks) - start + 1);
}

bool IsBlank(std::string_view text) { return Trim(text).empty(); }

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    size_t start = 0;
    for (size_t end; !separator.empty() && (end = text.find(separator, start)) != std::string_view::npos;
         start = end + separator.size()) {
        parts.emplace_back(text.substr(start, end - start));
    }
    parts.emplace_back(text.substr(start));
    return parts;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string result;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (i > 0) result += separator;
        result += parts[i];
    }
    return result;
}

std::string ReplaceAll(std::string_view text, std::string_view part, std::string_view replacement) {
    return part.empty() ? std::string(text) : Join(Split(text, part), replacement);
}

bool IsUtf8(std::string_view text) {
    constexpr std::string_view realReplacement = "\xEF\xBF\xBD";
    for (size_t position = 0; position < text.size();) {
        // Most of a text is plain letters: eight at a time.
        if (uint64_t letters; position + sizeof letters <= text.size()) {
            std::memcpy(&letters, text.data() + position, sizeof letters);
            if ((letters & 0x8080808080808080) == 0) {
                position += sizeof letters;
                continue;
            }
        }
        if (static_cast<unsigned char>(text[position]) < 0x80) {
            ++position;
            continue;
        }
        const size_t start = position;
        if (NextCodePoint(text, position) != replacementCharacter) continue;
        if (text.substr(start, position - start) != realReplacement) return false;
    }
    return true;
}

std::u32string ToCodePoints(std::string_view text) {
    std::u32string points;
    for (size_t position = 0; position < text.size();) points.push_back(NextCodePoint(text, position));
    return points;
}

std::string ToUtf8(std::u32string_view codePoints) {
    std::string text;
    for (const char32_t point : codePoints) AppendUtf8(text, point);
    return text;
}

size_t Utf16Length(std::string_view text) {
    size_t units = 0;
    for (size_t position = 0; position < text.size();)
        units += NextCodePoint(text, position) > 0xFFFF ? 2 : 1;
    return units;
}

std::string_view Utf16Prefix(std::string_view text, size_t units) {
    size_t end = 0;
    while (end < text.size()) {
        size_t next = end;
        const size_t width = NextCodePoint(text, next) > 0xFFFF ? 2 : 1;
        if (width > units) break;
        units -= width;
        end = next;
    }
    return text.substr(0, end);
}

std::optional<int32_t> ParseInt(std::string_view text) { return ParseNumber<int32_t>(text); }
std::optional<int64_t> ParseInt64(std::string_view text) { return ParseNumber<int64_t>(text); }
std::optional<double> ParseDouble(std::string_view text) { return ParseNumber<double>(text); }

std::string ToText(double value) { return ShortestText(value); }
std::string ToText(float value) { return ShortestText(value); }

std::string ToText(double value, int decimals) {
    char text[400];
    return std::string(
        text, std::to_chars(text, text + sizeof text, value, std::chars_format::fixed, decimals).ptr);
}

std::string ToGroupedText(int64_t value) {
    std::string text = std::to_string(value);
    const size_t first = value < 0 ? 1 : 0;
    for (size_t place = text.size(); place > first + 3;) text.insert(place -= 3, 1, ',');
    return text;
}

}  // namespace vaylorn
