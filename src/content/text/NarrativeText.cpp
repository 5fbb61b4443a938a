#include "content/text/NarrativeText.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr std::string_view vowels = "aeiouAEIOU";
constexpr std::string_view lineMark = "[br]";
constexpr std::string_view paragraphMark = "[p]";
constexpr std::string_view blanks = " \t\r\n\f\v";

}  // namespace

std::string NarrativeText::IndefiniteArticle(std::string_view text) {
    return !text.empty() && vowels.find(text.front()) != std::string_view::npos ? "an" : "a";
}

bool NarrativeText::IsBlank(const std::optional<std::string>& text) {
    return !text || vaylorn::IsBlank(*text);
}

std::string NarrativeText::ReplaceMarkers(const std::optional<std::string>& text) {
    return ReplaceAll(ReplaceAll(text.value_or(""), lineMark, "\n"), paragraphMark, "\n\n");
}

std::string NarrativeText::ReplaceMarker(std::string_view text) {
    return ReplaceAll(text, paragraphMark, " ");
}

std::optional<std::string> NarrativeText::AddSuffix(const std::optional<std::string>& text, int32_t count) {
    if (count > 0 || !text) return text;
    return *text + (text->ends_with('s') ? "es" : "s");
}

std::string NarrativeText::Shorten(const std::optional<std::string>& text, int32_t start, int32_t maximum) {
    if (!text || Utf16Length(*text) <= static_cast<size_t>(std::max(maximum, 0))) return text.value_or("");
    const std::string_view all = *text;
    const std::string_view rest =
        all.substr(Utf16Prefix(all, static_cast<size_t>(std::max(start, 0))).size());
    const auto kept = static_cast<size_t>(std::max<int64_t>(int64_t{maximum} - 3, 0));
    return std::string(Utf16Prefix(rest, kept)).append("...");
}

std::string NarrativeText::ReplacePattern(std::string_view text) {
    std::string result;
    for (const char c : text) {
        const bool isBlank = blanks.find(c) != std::string_view::npos;
        if (!isBlank) {
            result.push_back(c);
        } else if (!result.ends_with(' ')) {
            result.push_back(' ');
        }
    }
    return result;
}

std::string NarrativeText::StripPattern(const std::optional<std::string>& text) {
    std::string result = text.value_or("");
    for (size_t start = result.find('<'); start != std::string::npos; start = result.find('<', start)) {
        const size_t end = result.find('>', start);
        if (end == std::string::npos) break;
        result.erase(start, end + 1 - start);
    }
    return result;
}

}  // namespace vaylorn
