#include "ui/menus/MenuTexts.h"

namespace vaylorn {

const MenuTexts& MenuTexts::Get() { return *Assets::Load<MenuTexts>("texts/Menus"); }

}  // namespace vaylorn
