#include "ui/menus/title/SaveVersions.h"

#include <optional>
#include <vector>

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

using Parts = std::vector<int32_t>;

/// Major, minor, patch.
const Parts lastRefused = {1, 1, 5};
const Parts firstWhole = {1, 2, 0, 0};

std::optional<Parts> Parse(const std::string& version) {
    Parts parts;
    for (const std::string& text : Split(version, ".")) {
        const std::optional<int32_t> part = ParseInt(text);
        if (!part || *part < 0) return std::nullopt;
        parts.push_back(*part);
    }
    return parts;
}

}  // namespace

bool SaveVersions::IsCompatible(const std::string& version) {
    if (Split(version, ".").size() < lastRefused.size()) return true;
    const std::optional<Parts> parts = Parse(version);
    if (!parts) return false;
    for (size_t i = 0; i < lastRefused.size(); ++i) {
        if ((*parts)[i] > lastRefused[i]) return true;
    }
    return false;
}

bool SaveVersions::IsTrial(const std::string& version) {
    const std::optional<Parts> parts = Parse(version);
    return parts && parts->size() > lastRefused.size() && *parts < firstWhole;
}

}  // namespace vaylorn
