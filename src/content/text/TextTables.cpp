#include "content/text/TextTables.h"

#include "engine/base/JsonVisitors.h"

namespace vaylorn {

namespace {

constexpr char entrySeparator = '~';
constexpr char partSeparator = '|';
constexpr char escape = '\\';
/// Stands before items that do not begin with a digit, so that every entry does.
constexpr std::string_view wordMark = "0|";
constexpr std::string_view emptyTable = "{}";

bool StartsWithDigit(std::string_view text) { return !text.empty() && text[0] >= '0' && text[0] <= '9'; }

void AppendEscaped(std::string& text, std::string_view part) {
    for (const char letter : part) {
        if (letter == entrySeparator || letter == partSeparator || letter == escape) text += escape;
        text += letter;
    }
}

/// The entries as lists of their parts.
std::vector<std::vector<std::string>> SplitEscaped(std::string_view text) {
    std::vector<std::vector<std::string>> entries{{""}};
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == entrySeparator) {
            entries.push_back({""});
        } else if (text[i] == partSeparator) {
            entries.back().emplace_back();
        } else {
            if (text[i] == escape && i + 1 < text.size()) ++i;
            entries.back().back() += text[i];
        }
    }
    return entries;
}

TextTables::Entries ParseCompactList(std::string_view text) {
    TextTables::Entries entries;
    for (std::vector<std::string>& parts : SplitEscaped(text)) {
        if (parts.size() == 3) parts.erase(parts.begin());
        if (parts.size() != 2)
            throw DataError("\"" + std::string(text) + "\" is no list of items and values");
        entries.push_back({std::move(parts[0]), std::move(parts[1])});
    }
    return entries;
}

std::string PlainText(const JsonNode& node) {
    return node.is_string() ? node.get<std::string>() : node.dump();
}

TextTables::Entries ReadList(const JsonNode& node) {
    if (!node.is_array()) throw DataError("a list of items and values was expected: " + node.dump());
    TextTables::Entries entries;
    for (const JsonNode& entry : node) {
        if (!entry.is_object()) throw DataError("an item and a value were expected: " + entry.dump());
        entries.push_back(
            {PlainText(entry.value("Item", JsonNode(""))), PlainText(entry.value("Value", JsonNode("")))});
    }
    return entries;
}

std::optional<TableEntry> FindEntry(TextTables::Entries entries, std::string_view item) {
    const std::optional<double> wanted = ParseDouble(item);
    const auto stepOf = [](const TableEntry& entry) { return ParseDouble(entry.Item); };
    std::stable_sort(entries.begin(), entries.end(),
                     [&](const TableEntry& a, const TableEntry& b) { return stepOf(a) > stepOf(b); });
    for (const TableEntry& entry : entries) {
        const std::optional<double> step = stepOf(entry);
        if (wanted && step ? *step <= *wanted : entry.Item == item) return entry;
    }
    return std::nullopt;
}

}  // namespace

TextTables::Entries TextTables::ParseList(const Text& text) {
    if (!text || text->empty()) return {};
    return StartsWithDigit(*text) ? ParseCompactList(*text) : ReadList(ParseJson(*text, "a list in a text"));
}

std::string TextTables::JoinList(const Entries& entries) {
    std::string text;
    for (const TableEntry& entry : entries) {
        if (!text.empty()) text += entrySeparator;
        if (!StartsWithDigit(entry.Item)) text += wordMark;
        AppendEscaped(text, entry.Item);
        text += partSeparator;
        AppendEscaped(text, entry.Value);
    }
    return text;
}

std::optional<TableEntry> TextTables::FindByKey(const Text& text, std::string_view item) {
    return FindEntry(ParseList(text), item);
}

TextTables::Table TextTables::ParseTable(const Text& text) {
    Table table;
    if (!text || text->empty()) return table;
    const JsonNode document = ParseJson(*text, "a table in a text");
    if (!document.is_object()) throw DataError("a table of keys was expected: " + *text);
    for (const auto& [key, value] : document.items()) {
        if (value.is_string()) {
            table.Set(key, ParseList(value.get<std::string>()));
        } else {
            table.Set(key, ReadList(value));
        }
    }
    return table;
}

std::string TextTables::WriteTable(const Table& table) {
    JsonNode document = JsonNode::object();
    for (const auto& [key, entries] : table) document[key] = JoinList(entries);
    return document.dump(-1, ' ', false, JsonNode::error_handler_t::replace);
}

std::string TextTables::WriteTableOrEmpty(const Table& table) {
    const std::string text = WriteTable(table);
    return text == emptyTable ? "" : text;
}

TextTables::Text TextTables::NormalizeTable(const Text& text) {
    if (!text || text->empty()) return std::nullopt;
    return WriteTable(ParseTable(text));
}

std::string TextTables::AddTableKey(const Text& text, const std::string& key) {
    if (key.empty()) return text.value_or("");
    Table table = ParseTable(text);
    if (!table.Contains(key)) table.Add(key, {{"", key}});
    return WriteTableOrEmpty(table);
}

std::string TextTables::SetTableEntry(const Text& text, const std::string& key, std::string_view item,
                                      std::string_view value) {
    Table table = ParseTable(text);
    if (Entries* const entries = table.Find(key)) {
        std::erase_if(*entries, [&](const TableEntry& entry) { return entry.Item == item; });
        entries->push_back({std::string(item), std::string(value)});
    }
    return WriteTableOrEmpty(table);
}

std::string TextTables::RemoveTableEntry(const Text& text, const std::string& key, std::string_view item) {
    Table table = ParseTable(text);
    if (Entries* const entries = table.Find(key)) {
        std::erase_if(*entries, [&](const TableEntry& entry) { return entry.Item == item; });
    }
    return WriteTableOrEmpty(table);
}

std::string TextTables::RemoveTableKey(const Text& text, const std::string& key) {
    Table table = ParseTable(text);
    table.Remove(key);
    return WriteTableOrEmpty(table);
}

std::string TextTables::FindTableValue(const Text& text, const std::string& key, std::string_view item) {
    const Table table = ParseTable(text);
    const Entries* const entries = table.Find(key);
    const std::optional<TableEntry> entry = entries ? FindEntry(*entries, item) : std::nullopt;
    return entry ? entry->Value : "";
}

}  // namespace vaylorn
