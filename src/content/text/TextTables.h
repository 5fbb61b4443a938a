#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Dictionary.h"

namespace vaylorn {

/// One line of a table that a text field holds.
struct TableEntry {
    /// What it is about: a level, a word.
    std::string Item;
    std::string Value;

    bool operator==(const TableEntry&) const = default;
};

/// Some text fields of content hold small tables in place of prose.
///
/// A list is written "1|Novice~5|Adept": entries between "~", each an item that begins with a digit, "|" and
/// a value; any other item has "0|" before it. A backslash takes the meaning from the character after it.
/// JSON does as well: [{"Item": "1", "Value": "Novice"}]. A keyed table is a JSON object with such a list for
/// each key.
///
/// Items that are numbers are steps: a 7 is looked up at the highest step up to 7.
class TextTables {
public:
    using Entries = std::vector<TableEntry>;
    using Table = Dictionary<std::string, Entries>;
    using Text = std::optional<std::string>;

    static Entries ParseList(const Text& text);
    static std::string JoinList(const Entries& entries);
    static std::optional<TableEntry> FindByKey(const Text& text, std::string_view item);

    static Table ParseTable(const Text& text);
    static std::string WriteTable(const Table& table);
    /// Nothing at all for a table without keys.
    static std::string WriteTableOrEmpty(const Table& table);
    static Text NormalizeTable(const Text& text);
    static std::string NormalizeTableOrEmpty(const Text& text) { return WriteTableOrEmpty(ParseTable(text)); }

    // Changes to a table in its text; each gives the new text.

    /// A new key starts with one entry: its own name as the value of an empty item.
    static std::string AddTableKey(const Text& text, const std::string& key);
    /// Only for a key that is there.
    static std::string SetTableEntry(const Text& text, const std::string& key, std::string_view item,
                                     std::string_view value);
    static std::string RemoveTableEntry(const Text& text, const std::string& key, std::string_view item);
    static std::string RemoveTableKey(const Text& text, const std::string& key);

    /// Empty when there is none.
    static std::string FindTableValue(const Text& text, const std::string& key, std::string_view item);
};

}  // namespace vaylorn
