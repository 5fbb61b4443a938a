#include "content/text/TextHelpers.h"

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

/// Text and companion share a line of that many characters.
constexpr size_t lineLength = 123;
constexpr size_t shortenedLength = 119;
constexpr std::string_view ellipsis = "...";

struct Token {
    size_t Start;
    size_t End;
};

/// The first token from a position on.
std::optional<Token> FindToken(std::string_view text, size_t from) {
    for (size_t start = text.find('{', from); start != std::string_view::npos;
         start = text.find('{', start + 1)) {
        const size_t end = text.find_first_of("{}", start + 1);
        if (end == std::string_view::npos) return std::nullopt;
        if (text[end] == '}' && end > start + 1) return Token{start, end + 1};
    }
    return std::nullopt;
}

}  // namespace

std::string TextHelpers::JoinOrEmpty(const std::vector<std::string>& items) { return Join(items, ", "); }

std::string TextHelpers::WrapEach(const std::vector<std::string>& items) {
    std::string lines = "\n";
    for (const std::string& item : items) lines += "\u2022 " + item + "\n";
    return lines;
}

std::string TextHelpers::TextOrDefault(const std::optional<std::string>& text,
                                       const std::function<std::string()>& source) {
    return !text || IsBlank(*text) ? source() : *text;
}

std::string TextHelpers::Pluralize(std::string_view word, int32_t count) {
    return std::string(word) + (count == 1 ? "" : "s");
}

std::string TextHelpers::WrapIfNotEmpty(const std::optional<std::string>& text) {
    return !text || text->empty() ? "" : "(" + *text + ")";
}

std::string TextHelpers::Shorten(const std::string& text, std::string_view companion) {
    const size_t companionLength = Utf16Length(companion);
    if (Utf16Length(text) + companionLength < lineLength) return text;
    const size_t length = shortenedLength - std::min(companionLength, shortenedLength);
    return std::string(Utf16Prefix(text, length)).append(ellipsis);
}

std::string TextHelpers::ReplaceFixed(std::string_view text) { return ReplaceAll(text, "\r\n", "\n"); }

bool TextHelpers::MatchesPattern(std::string_view text) { return FindToken(text, 0).has_value(); }

std::string TextHelpers::ReplaceTokens(std::string text,
                                       const std::vector<std::pair<std::string, std::string>>& tokens) {
    for (const auto& [name, value] : tokens) text = ReplaceAll(text, "{" + name + "}", value);
    return text;
}

std::string TextHelpers::ReplaceMatches(std::string_view text,
                                        const std::function<std::string(std::string_view name)>& evaluate) {
    std::string result;
    size_t position = 0;
    while (const std::optional<Token> token = FindToken(text, position)) {
        result += text.substr(position, token->Start - position);
        result += evaluate(text.substr(token->Start + 1, token->End - token->Start - 2));
        position = token->End;
    }
    return result.append(text.substr(position));
}

}  // namespace vaylorn
