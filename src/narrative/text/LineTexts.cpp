#include "narrative/text/LineTexts.h"

namespace vaylorn {

const LineTexts& LineTexts::Get() { return *Assets::Load<LineTexts>("texts/Lines"); }

}  // namespace vaylorn
