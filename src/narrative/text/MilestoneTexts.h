#pragma once

#include <cstdint>
#include <string>

namespace vaylorn {

class Quality;

// Lines about requirements on qualities whose levels are told in words: the texts of the levels that would
// do.

/// The first of them.
class MilestoneRangeText {
public:
    static std::string Between(const Quality& quality, int32_t low, int32_t high, int32_t level);
    static std::string AtMost(const Quality& quality, int32_t high, int32_t level);
    static std::string AtLeast(const Quality& quality, int32_t low, int32_t level);
};

/// All of them.
class MilestoneListText {
public:
    static std::string Between(const Quality& quality, int32_t low, int32_t high, int32_t level);
    static std::string AtMost(const Quality& quality, int32_t high, int32_t level);
    static std::string AtLeast(const Quality& quality, int32_t low, int32_t level);
};

/// All of them, under the name of another quality: facets of a journal entry stand under the entry's name.
class LinkedMilestoneListText {
public:
    static std::string Between(const Quality& milestones, const Quality& named, int32_t low, int32_t high,
                               int32_t level);
    static std::string AtMost(const Quality& milestones, const Quality& named, int32_t high, int32_t level);
    static std::string AtLeast(const Quality& milestones, const Quality& named, int32_t low, int32_t level);
};

}  // namespace vaylorn
