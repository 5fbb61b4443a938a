#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace vaylorn {

/// Small changes to narrative texts.
class NarrativeText {
public:
    /// "an" before a vowel, else "a".
    static std::string IndefiniteArticle(std::string_view text);
    static bool IsBlank(const std::optional<std::string>& text);
    /// Line marks become line breaks.
    static std::string ReplaceMarkers(const std::optional<std::string>& text);
    /// Paragraph marks become a blank.
    static std::string ReplaceMarker(std::string_view text);
    /// The plural ending, unless there is something to count.
    static std::optional<std::string> AddSuffix(const std::optional<std::string>& text, int32_t count);
    /// A piece of the text from `start` on, with dots at its end; the whole text if it is short enough.
    static std::string Shorten(const std::optional<std::string>& text, int32_t start, int32_t maximum);
    /// Runs of white space become one blank.
    static std::string ReplacePattern(std::string_view text);
    /// Takes the markup out.
    static std::string StripPattern(const std::optional<std::string>& text);
};

}  // namespace vaylorn
