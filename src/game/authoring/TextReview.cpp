#include "game/authoring/TextReview.h"

#include "content/text/CharacterTextWords.h"
#include "content/text/TextHelpers.h"
#include "engine/base/Text.h"
#include "engine/text/Markup.h"
#include "narrative/text/TemplateTokens.h"
#include "rules/expressions/ExpressionCheck.h"

namespace vaylorn {

namespace {

void AddFaultsOfTags(const std::string& text, std::vector<std::string>& faults) {
    MarkupReader reader(text, true, 1);
    std::u32string letters;
    while (reader.Next()) letters.push_back(reader.Letter());
    const std::string shown = ToUtf8(letters);
    if (!reader.IsComplete()) faults.emplace_back("a tag like <b> isn't closed");
    for (size_t start = shown.find('<'); start != std::string::npos; start = shown.find('<', start + 1)) {
        const bool isTag =
            start + 1 < shown.size() && (shown[start + 1] == '/' || std::isalpha(shown[start + 1]));
        const std::string tag = shown.substr(start, shown.find('>', start) - start + 1);
        if (isTag) faults.push_back("there is no tag " + tag + ", or none to close");
    }
}

/// "a scratch|3:a wound", as if | could end an entry.
bool HoldsEntry(std::string_view text) {
    for (size_t colon = text.find(':'); colon != std::string_view::npos; colon = text.find(':', colon + 1)) {
        const size_t before = text.substr(0, colon).find_last_not_of("0123456789");
        if (before == std::string_view::npos || before + 1 == colon) continue;
        if (std::string_view("|;,/").find(text[before]) != std::string_view::npos) return true;
    }
    return false;
}

}  // namespace

std::vector<std::string> TextReview::FaultsOf(const std::string& text) const {
    std::vector<std::string> faults;
    const std::string rest = TextHelpers::ReplaceMatches(text, [&](std::string_view token) {
        const std::string fault = FaultOfToken(token);
        if (!fault.empty()) faults.push_back("{" + std::string(token) + "}: " + fault);
        return std::string();
    });
    if (const size_t brace = rest.find_first_of("{}"); brace != std::string::npos)
        faults.push_back("\"" + rest.substr(brace, 20) + "\": a brace has no partner");
    AddFaultsOfTags(rest, faults);
    return faults;
}

std::string TextReview::FaultOfToken(std::string_view token) const {
    const std::string written = "{" + std::string(token) + "}";
    if (CharacterTextWords::ApplyToTemplate(written, {}, "") != written) return "";
    const std::optional<TextToken> read = TextToken::Read(token);
    if (!read) return "there is no such token";
    const std::string subject(read->Subject);
    if (read->Kind == "ship") return "";
    if (read->Kind == "way to")
        return Places.contains(subject) ? "" : "no place of any region has a mark with this Target";
    const auto quality = Qualities.find(subject);
    if (quality == Qualities.end()) return "there is no quality \"" + subject + "\"";
    if (SharedNames.contains(subject)) return "several qualities have this name; write the Id of one";
    if (read->Kind != "value") return "";
    if (read->Key.empty()) return "it needs a quality and a key";
    return quality->second.contains(std::string(read->Key)) ? "" : "the quality's Text15 has no such key";
}

std::vector<std::string> TextReview::FaultsOfLevels(const std::string& table) const {
    try {
        std::vector<std::string> faults;
        for (const TableEntry& entry : ParseList(table)) {
            if (!entry.Item.empty() && !ParseInt(entry.Item))
                faults.push_back("\"" + entry.Item + "\" is no level; the form is 1:a scratch~3:a wound");
            if (HoldsEntry(entry.Value))
                faults.push_back("\"" + entry.Value + "\" goes on with another level; ~ stands between them");
            for (std::string& fault : FaultsOf(entry.Value)) faults.push_back(std::move(fault));
        }
        return faults;
    } catch (const GameError& error) {
        return {error.what()};
    }
}

std::vector<std::string> TextReview::FaultsOfTables(const std::string& tables) const {
    try {
        std::vector<std::string> faults;
        for (const auto& [key, entries] : ParseTable(tables)) {
            if (entries.empty()) faults.push_back("\"" + std::string(key) + "\" has no texts");
            for (const std::string& fault : FaultsOfLevels(JoinList(entries)))
                faults.push_back(std::string(key).append(": ").append(fault));
        }
        return faults;
    } catch (const GameError& error) {
        return {error.what()};
    }
}

EntryList TextReview::Entries(const std::string& table) {
    try {
        return ParseList(table);
    } catch (const GameError&) {
        return {};
    }
}

std::set<std::string> TextReview::Keys(const std::string& tables) {
    std::set<std::string> keys;
    try {
        for (const auto& [key, entries] : ParseTable(tables)) keys.insert(key);
    } catch (const GameError&) {
        // `FaultsOfTables` tells.
    }
    return keys;
}

std::vector<std::string> TextReview::FaultsOfExpression(const std::string& text) const {
    try {
        CheckExpression(text, [&](int32_t id) { return Qualities.contains(std::to_string(id)); });
        return {};
    } catch (const GameError& error) {
        return {"\"" + text + "\" can't be read: " + error.what()};
    }
}

}  // namespace vaylorn
