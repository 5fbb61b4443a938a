#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace vaylorn {

/// Words that follow a character's kind, 1 to 3; any other gets the word of nobody in particular.
class CharacterTextWords {
public:
    using Kind = std::optional<int32_t>;

    static std::string_view They(Kind kind) { return Pick(kind, {"they", "she", "he", "they"}); }
    static std::string_view Them(Kind kind) { return Pick(kind, {"them", "her", "him", "them"}); }
    static std::string_view Their(Kind kind) { return Pick(kind, {"their", "her", "his", "their"}); }
    static std::string_view Theirs(Kind kind) { return Pick(kind, {"theirs", "hers", "his", "theirs"}); }
    static std::string_view Themself(Kind kind) {
        return Pick(kind, {"themself", "herself", "himself", "themself"});
    }
    static std::string_view Sir(Kind kind) { return Pick(kind, {"Captain", "Madam", "Sir", "Captain"}); }

    /// Fills in the character: "{They} gave {name} {their} hat back" uses the words for nobody in particular
    /// as tokens, {sir} for the last one, and {name} or {captain} for the name. A form of address that the
    /// character has chosen goes before the last word of its kind.
    static std::string ApplyToTemplate(std::string_view text, Kind kind, std::string_view name,
                                       std::string_view address = {});

private:
    static std::string_view Pick(Kind kind, const std::array<std::string_view, 4>& words) {
        return words[kind && *kind >= 1 && *kind <= 3 ? static_cast<size_t>(*kind) : 0];
    }
};

}  // namespace vaylorn
