#include "chart/IGameConfiguration.h"

#include "engine/base/Errors.h"

namespace vaylorn {

float IGameConfiguration::GetProvocationCooldown(int32_t kind) const {
    switch (kind) {
        case 2:
            return ContactFromCooldown;
        case 3:
            return ContactCooldown;
        case 4:
            return CollisionCooldown;
        default:
            return -1;
    }
}

float IGameConfiguration::LevelOf(const std::vector<float>& levels, int32_t difficulty) {
    if (difficulty < 0 || static_cast<size_t>(difficulty) >= levels.size()) {
        throw IndexOutOfRange("the configuration has no figure for difficulty " + std::to_string(difficulty));
    }
    return levels[static_cast<size_t>(difficulty)];
}

}  // namespace vaylorn
