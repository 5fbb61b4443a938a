#include "ui/hud/HudTypes.h"

#include "engine/objects/Prefab.h"
#include "ui/hud/HudTexts.h"
#include "ui/hud/TutorialPromptPanel.h"

namespace vaylorn {

void RegisterHudTypes() {
    Assets::Register<HudTexts>();
    RegisterComponent<TutorialPromptPanel>();
}

}  // namespace vaylorn
