#include "engine/platform/GraphicsSettings.h"

#include <algorithm>
#include <array>

namespace vaylorn {

namespace {

struct Values {
    bool HasVerticalSync;
    int32_t TextureLimit;
    bool operator==(const Values&) const = default;
};

constexpr std::array<Values, 3> levels = {{{false, 1}, {true, 1}, {true, 0}}};
constexpr int32_t usualLevel = 2;
constexpr int32_t mostHalvings = 3;

struct State {
    int32_t Level = usualLevel;
    Values Present = levels[usualLevel];
} state;

void Set(int32_t level, Values values) {
    const bool isChanged = level != state.Level || values != state.Present;
    state = {level, values};
    if (isChanged) GraphicsSettings::Changed().Send();
}

}  // namespace

const std::vector<std::string>& GraphicsSettings::LevelNames() {
    static const std::vector<std::string> names = {"Fast", "Plain", "Full"};
    return names;
}

int32_t GraphicsSettings::Level() { return state.Level; }
void GraphicsSettings::SetLevel(int32_t level) {
    level = std::clamp(level, 0, static_cast<int32_t>(levels.size()) - 1);
    Set(level, levels[static_cast<size_t>(level)]);
}
bool GraphicsSettings::HasVerticalSync() { return state.Present.HasVerticalSync; }
void GraphicsSettings::SetVerticalSync(bool isOn) { Set(state.Level, {isOn, state.Present.TextureLimit}); }
int32_t GraphicsSettings::TextureLimit() { return state.Present.TextureLimit; }
void GraphicsSettings::SetTextureLimit(int32_t halvings) {
    Set(state.Level, {state.Present.HasVerticalSync, std::clamp(halvings, 0, mostHalvings)});
}

Subject<>& GraphicsSettings::Changed() {
    static Subject<> changed;
    return changed;
}

void GraphicsSettings::Reset() { state = State(); }

}  // namespace vaylorn
