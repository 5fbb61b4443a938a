#include "narrative/text/InterfaceTexts.h"

namespace vaylorn {

const InterfaceTexts& InterfaceTexts::Get() { return *Assets::Load<InterfaceTexts>("texts/Interface"); }

}  // namespace vaylorn
