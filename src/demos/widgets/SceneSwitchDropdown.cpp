#include "demos/widgets/SceneSwitchDropdown.h"

#include "engine/objects/World.h"
#include "game/SceneFlow.h"

namespace vaylorn {

void SceneSwitchDropdown::Start() {
    const std::string scene = World::Get().ActiveScene()->Name;
    const std::vector<std::string>& scenes = _dropdown->Options();
    const auto present = std::ranges::find(scenes, scene);
    const bool isListed = present != scenes.end();
    _dropdown->Object().SetActive(isListed);
    _label->Object().SetActive(!isListed);
    if (!isListed) return _label->SetText(scene);
    _dropdown->SetValue(static_cast<int32_t>(present - scenes.begin()));
    _dropdown->Changed().Subscribe(*this, [this](int32_t option) { GoTo(option); });
}

void SceneSwitchDropdown::GoTo(int32_t option) const { EnterScene(_dropdown->Options().at(option)); }

}  // namespace vaylorn
