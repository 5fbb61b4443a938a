#include "content/text/CharacterTextWords.h"

#include "content/text/TextHelpers.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

struct Word {
    std::string_view Token;
    std::string_view (*Form)(CharacterTextWords::Kind kind);
};

constexpr Word words[] = {
    {"they", CharacterTextWords::They},         {"them", CharacterTextWords::Them},
    {"their", CharacterTextWords::Their},       {"theirs", CharacterTextWords::Theirs},
    {"themself", CharacterTextWords::Themself}, {"sir", CharacterTextWords::Sir},
};

}  // namespace

std::string CharacterTextWords::ApplyToTemplate(std::string_view text, Kind kind, std::string_view name,
                                                std::string_view address) {
    return TextHelpers::ReplaceMatches(text, [&](std::string_view token) {
        if (token == "name" || token == "captain") return std::string(name);
        if (token == "sir" && !address.empty()) return std::string(address);
        for (const Word& word : words) {
            if (token == word.Token) return std::string(word.Form(kind));
            if (token == Capitalized(word.Token)) return Capitalized(word.Form(kind));
        }
        return "{" + std::string(token) + "}";
    });
}

}  // namespace vaylorn
