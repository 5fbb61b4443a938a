#include "engine/objects/Census.h"

#include <algorithm>
#include <unordered_map>

#include "engine/objects/ObjectFile.h"

namespace vaylorn {

namespace {

std::unordered_map<const ComponentType*, int64_t>& Counts() {
    static std::unordered_map<const ComponentType*, int64_t> counts;
    return counts;
}

}  // namespace

void Census::Count(const ComponentType& type) { ++Counts()[&type]; }

std::string Census::Text() {
    std::vector<std::string_view> names = ComponentNames();
    std::ranges::sort(names);
    std::string text;
    for (const std::string_view name : names) {
        text += std::string(name) + " " + std::to_string(Counts()[ComponentType::Find(name)]) + "\n";
    }
    return text;
}

}  // namespace vaylorn
