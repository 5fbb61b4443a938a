#include "game/Boot.h"

#include "game/SceneFlow.h"
#include "ui/screens/ScreenTypes.h"

namespace vaylorn {

void Boot::Start() {
    CreateInterface(*_services);
    EnterScene(SceneNames::Title);
}

}  // namespace vaylorn
