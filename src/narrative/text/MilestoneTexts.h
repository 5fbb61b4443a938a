#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace vaylorn {

class Quality;

// Lines about requirements on qualities whose levels are told in words: they list the texts of the levels
// that would do, and mark the one of the character's own level. An absent bound leaves that end open.

/// The first of them.
class MilestoneRangeText {
public:
    static std::string Between(const Quality& quality, std::optional<int32_t> low,
                               std::optional<int32_t> high, int32_t level);
};

/// All of them.
class MilestoneListText {
public:
    static std::string Between(const Quality& quality, std::optional<int32_t> low,
                               std::optional<int32_t> high, int32_t level);
};

/// All of them, under the name of another quality: facets of a journal entry stand under the entry's name.
class LinkedMilestoneListText {
public:
    static std::string Between(const Quality& milestones, const Quality& named, std::optional<int32_t> low,
                               std::optional<int32_t> high, int32_t level);
};

}  // namespace vaylorn
