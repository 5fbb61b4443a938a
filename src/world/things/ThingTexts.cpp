#include "world/things/ThingTexts.h"

namespace vaylorn {

const ThingTexts& ThingTexts::Get() { return *Assets::Load<ThingTexts>("texts/Things"); }

}  // namespace vaylorn
