#pragma once

#include <string>

namespace vaylorn {

struct ComponentType;

/// Counts how often components of each type are switched on, to show which ones a game never uses.
class Census {
public:
    static void Count(const ComponentType& type);
    /// A line for each registered type, by the alphabet: its name and its count.
    static std::string Text();
};

}  // namespace vaylorn
