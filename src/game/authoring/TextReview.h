#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "content/TextTables.h"

namespace vaylorn {

/// Reads texts as the game will, and tells what it would make nothing of.
class TextReview {
public:
    /// Their names, and their ids as text, each with the keys of its `Text15`.
    std::map<std::string, std::set<std::string>> Qualities;
    /// Of several qualities, so that a text must name them by their ids.
    std::set<std::string> SharedNames;
    /// What `{way to: …}` can lead to.
    std::set<std::string> Places;

    /// Tokens and tags.
    std::vector<std::string> FaultsOf(const std::string& text) const;
    /// A table of texts for levels, "1:a scratch~3:a wound".
    std::vector<std::string> FaultsOfLevels(const std::string& table) const;
    /// Several of them under keys, as JSON.
    std::vector<std::string> FaultsOfTables(const std::string& tables) const;
    std::vector<std::string> FaultsOfExpression(const std::string& text) const;

    // What there is in such tables; nothing in those that can't be read.
    static EntryList Entries(const std::string& table);
    static std::set<std::string> Keys(const std::string& tables);

private:
    std::string FaultOfToken(std::string_view token) const;
};

}  // namespace vaylorn
