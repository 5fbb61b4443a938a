#include "content/TextTables.h"

#include "engine/base/JsonVisitors.h"

namespace vaylorn {

namespace {

constexpr char entrySeparator = '~';
constexpr char valueSeparator = ':';
constexpr char escape = '\\';

/// One key of a table in the long form.
class TableRecord : public Described {
public:
    FIELDS_HERE(Described, Key, Entries)

    std::string Key;
    EntryList Entries;
};

std::string Escaped(std::string_view text) {
    std::string result;
    for (const char c : text) {
        if (c == entrySeparator || c == valueSeparator || c == escape) result.push_back(escape);
        result.push_back(c);
    }
    return result;
}

EntryList ParseShortList(std::string_view text) {
    EntryList entries(1);
    bool isItem = true;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == entrySeparator) {
            entries.emplace_back();
            isItem = true;
        } else if (text[i] == valueSeparator && isItem) {
            isItem = false;
        } else {
            if (text[i] == escape && i + 1 < text.size()) ++i;
            (isItem ? entries.back().Item : entries.back().Value).push_back(text[i]);
        }
    }
    return entries;
}

bool IsMissing(const std::optional<std::string>& text) { return !text || text->empty(); }

}  // namespace

EntryList ParseList(const std::optional<std::string>& text) {
    if (IsMissing(text)) return {};
    if (!text->starts_with('[')) return ParseShortList(*text);
    EntryList entries;
    Json::Read(*text, entries, "a list of entries");
    return entries;
}

std::string JoinList(const EntryList& entries) {
    std::string text;
    for (const TableEntry& entry : entries) {
        if (!text.empty()) text.push_back(entrySeparator);
        text.append(Escaped(entry.Item)).append(1, valueSeparator).append(Escaped(entry.Value));
    }
    return text;
}

std::optional<std::string> FindByKey(const std::optional<std::string>& text, std::string_view item) {
    for (TableEntry& entry : ParseList(text)) {
        if (entry.Item == item) return std::move(entry.Value);
    }
    return std::nullopt;
}

EntryTable ParseTable(const std::optional<std::string>& text) {
    EntryTable table;
    if (IsMissing(text)) return table;
    if (text->starts_with('[')) {
        std::vector<TableRecord> records;
        Json::Read(*text, records, "a table of entries");
        for (TableRecord& record : records) table.Set(record.Key, std::move(record.Entries));
        return table;
    }
    const JsonNode lists = ParseJson(*text, "a table of entries");
    if (!lists.is_object()) throw DataError("a table of entries: it is no object");
    for (const auto& [key, list] : lists.items())
        table.Set(key, list.is_string() ? ParseList(list.get<std::string>()) : EntryList());
    return table;
}

std::string WriteTable(const EntryTable& table) {
    Dictionary<std::string, std::string> lists;
    for (const auto& [key, entries] : table) lists.Set(key, JoinList(entries));
    return Json::Write(lists, {.KeepDefaults = true});
}

std::string WriteTableOrEmpty(const EntryTable& table) { return table.IsEmpty() ? "" : WriteTable(table); }

std::optional<std::string> NormalizeTable(const std::optional<std::string>& text) {
    if (IsMissing(text)) return std::nullopt;
    return WriteTable(ParseTable(text));
}

std::string NormalizeTableOrEmpty(const std::optional<std::string>& text) {
    return WriteTableOrEmpty(ParseTable(text));
}

std::string AddTableKey(const std::optional<std::string>& text, const std::string& key) {
    if (key.empty()) return text.value_or("");
    EntryTable table = ParseTable(text);
    if (!table.Contains(key)) table.Add(key, {{"", key}});
    return WriteTableOrEmpty(table);
}

std::string SetTableEntry(const std::optional<std::string>& text, const std::string& key,
                          const std::string& item, const std::string& value) {
    EntryTable table = ParseTable(text);
    if (EntryList* entries = table.Find(key)) {
        std::erase_if(*entries, [&](const TableEntry& entry) { return entry.Item == item; });
        entries->emplace_back(item, value);
    }
    return WriteTableOrEmpty(table);
}

std::string RemoveTableEntry(const std::optional<std::string>& text, const std::string& key,
                             const std::string& item) {
    EntryTable table = ParseTable(text);
    if (EntryList* entries = table.Find(key)) {
        std::erase_if(*entries, [&](const TableEntry& entry) { return entry.Item == item; });
    }
    return WriteTableOrEmpty(table);
}

std::string RemoveTableKey(const std::optional<std::string>& text, const std::string& key) {
    EntryTable table = ParseTable(text);
    table.Remove(key);
    return WriteTableOrEmpty(table);
}

std::string FindTableValue(const std::optional<std::string>& text, const std::string& key, int32_t number) {
    const EntryTable table = ParseTable(text);
    const EntryList* entries = table.Find(key);
    if (!entries) return "";
    const TableEntry* best = nullptr;
    int64_t highest = std::numeric_limits<int64_t>::min();
    for (const TableEntry& entry : *entries) {
        // An entry without an item stands below all others.
        const std::optional<int64_t> item =
            entry.Item.empty() ? std::numeric_limits<int32_t>::min() : ParseInt64(entry.Item);
        if (!item || *item > number || *item <= highest) continue;
        best = &entry;
        highest = *item;
    }
    return best ? best->Value : "";
}

}  // namespace vaylorn
