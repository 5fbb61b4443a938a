#pragma once

// For source files only: it brings the JSON library.

#include "engine/base/JsonVisitors.h"
#include "game/authoring/Findings.h"

namespace vaylorn {

inline std::optional<int32_t> NumberIn(const JsonNode& record, std::string_view field) {
    const auto found = record.find(field);
    if (found == record.end() || !found->is_number_integer()) return std::nullopt;
    return found->get<int32_t>();
}

inline std::string TextIn(const JsonNode& record, std::string_view field) {
    const auto found = record.find(field);
    return found != record.end() && found->is_string() ? found->get<std::string>() : "";
}

/// Of a reference, {"Quality": {"Id": 7}}.
inline int32_t IdIn(const JsonNode& record, std::string_view field) {
    const auto found = record.find(field);
    return found != record.end() && found->is_object() ? NumberIn(*found, "Id").value_or(0) : 0;
}

/// The elements of a list that is a field; none without it.
inline const JsonNode& ListIn(const JsonNode& record, std::string_view field) {
    static const JsonNode none = JsonNode::array();
    const auto found = record.find(field);
    return found != record.end() && found->is_array() ? *found : none;
}

/// The fixed number or the expression that takes its place.
inline bool HasNumber(const JsonNode& record, const std::string& field) {
    return record.contains(field) || record.contains(field + "Expression");
}

inline bool IsOutcome(std::string_view field) { return field.starts_with("Outcome"); }

/// What every record of a list must have, and how large its numbers can be. `list` is the name of a file, or
/// the field that the record stands in; outcomes are storylets.
std::vector<std::string> FaultsOfFields(std::string_view list, const JsonNode& record);

/// Requirements hold all at once, also two of one quality. Their bounds have other names in data than in
/// lists.
void CheckBounds(const Place& place, const JsonNode& requirements, const char* lower, const char* upper,
                 Findings& findings);
/// Empty when there is a level between them.
std::string FaultOfBounds(std::optional<int32_t> least, std::optional<int32_t> most);

}  // namespace vaylorn
