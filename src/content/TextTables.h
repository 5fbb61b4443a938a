#pragma once

#include "engine/base/Fields.h"

// Small tables that content keeps in a text field. A list of entries is written "1:a scratch~3:a wound" or as
// JSON, [{"Item": "1", "Value": "a scratch"}]; a keyed table is a JSON object of such lists, each as a text.
// What is no text there counts as an empty list. In the short form a backslash stands before each '~', ':' or
// '\' that belongs to a text. What cannot be read throws `DataError`.

namespace vaylorn {

class TableEntry : public Described {
public:
    FIELDS(Described, Item, Value)

    TableEntry() = default;
    TableEntry(std::string item, std::string value) : Item(std::move(item)), Value(std::move(value)) {}

    /// What the entry is about: a level, a word.
    std::string Item;
    std::string Value;

    bool operator==(const TableEntry& other) const { return Item == other.Item && Value == other.Value; }
};

using EntryList = std::vector<TableEntry>;
using EntryTable = Dictionary<std::string, EntryList>;

EntryList ParseList(const std::optional<std::string>& text);
std::string JoinList(const EntryList& entries);
/// The value of the first entry about the item.
std::optional<std::string> FindByKey(const std::optional<std::string>& text, std::string_view item);

EntryTable ParseTable(const std::optional<std::string>& text);
std::string WriteTable(const EntryTable& table);
/// Empty for a table without keys.
std::string WriteTableOrEmpty(const EntryTable& table);
/// The text as `WriteTable` writes it; absent for an absent or empty one.
std::optional<std::string> NormalizeTable(const std::optional<std::string>& text);
std::string NormalizeTableOrEmpty(const std::optional<std::string>& text);

// Each gives the changed text.
/// A new key starts with one entry that says its name.
std::string AddTableKey(const std::optional<std::string>& text, const std::string& key);
/// Only for a key that is there.
std::string SetTableEntry(const std::optional<std::string>& text, const std::string& key,
                          const std::string& item, const std::string& value);
std::string RemoveTableEntry(const std::optional<std::string>& text, const std::string& key,
                             const std::string& item);
std::string RemoveTableKey(const std::optional<std::string>& text, const std::string& key);

/// The value that the key has for a number: that of its highest entry up to the number. Empty when there is
/// none.
std::string FindTableValue(const std::optional<std::string>& text, const std::string& key, int32_t number);

}  // namespace vaylorn
