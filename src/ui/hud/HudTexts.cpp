#include "ui/hud/HudTexts.h"

namespace vaylorn {

const HudTexts& HudTexts::Get() { return *Assets::Load<HudTexts>("texts/Hud"); }

}  // namespace vaylorn
