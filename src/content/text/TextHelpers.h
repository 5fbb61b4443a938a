#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace vaylorn {

class TextHelpers {
public:
    /// "a, b, c".
    static std::string JoinOrEmpty(const std::vector<std::string>& items);
    /// Each on a line of its own behind a bullet.
    static std::string WrapEach(const std::vector<std::string>& items);
    /// The text unless it is blank, when `source` is asked.
    static std::string TextOrDefault(const std::optional<std::string>& text,
                                     const std::function<std::string()>& source);
    /// "word" for 1, else "words".
    static std::string Pluralize(std::string_view word, int32_t count);
    /// In brackets, unless there is nothing.
    static std::string WrapIfNotEmpty(const std::optional<std::string>& text);
    /// Cut so that it fits into one line with its companion.
    static std::string Shorten(const std::string& text, std::string_view companion);
    /// Line ends of other systems become ours.
    static std::string ReplaceFixed(std::string_view text);

    // A token is a name in braces: {harbour}.

    static bool MatchesPattern(std::string_view text);
    /// Each in its turn, also in what the ones before put in.
    static std::string ReplaceTokens(std::string text,
                                     const std::vector<std::pair<std::string, std::string>>& tokens);
    /// Every token becomes what `evaluate` says to its name.
    static std::string ReplaceMatches(std::string_view text,
                                      const std::function<std::string(std::string_view name)>& evaluate);
};

}  // namespace vaylorn
