#include "game/Boot.h"

#include "engine/input/Controls.h"
#include "game/SceneFlow.h"
#include "presentation/input/IInputDeviceManager.h"
#include "ui/hud/EntryListView.h"
#include "ui/menus/PauseMenuPresenter.h"
#include "ui/screens/ScreenTypes.h"

namespace vaylorn {

void Boot::Start() {
    CreateInterface(*_services);
    // These listen from now on.
    _services->Resolve<PauseMenuPresenter>();
    _services->Resolve<EntryListView>();
    EnterScene(SceneNames::Title);
}

void Boot::Update() {
    const bool usesGamepad = Controls::LastUsedDevice() == DeviceKind::Gamepad;
    if (usesGamepad == _state->IsUsingGamepad) return;
    auto& devices = _services->Resolve<IInputDeviceManager>();
    usesGamepad ? devices.ActivateGamepadMode(false) : devices.DeactivateGamepadMode(false);
}

}  // namespace vaylorn
