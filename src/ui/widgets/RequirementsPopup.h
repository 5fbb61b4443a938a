#pragma once

#include "engine/wiring/Service.h"
#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/widgets/MessagePopupView.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IMainUiView.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// Explains to the gamepad what the icons of an entry's requirements stand for. It holds selection and back
/// action while it is open; the entry that owns it closes it before it ends.
class RequirementsPopup {
public:
    /// Takes its services with its owner's.
    explicit RequirementsPopup(Wired* owner)
        : _mainView(owner), _devices(owner), _screens(owner), _state(owner) {}

    /// Nothing without requirements, or while it is open. The selection comes back to `opener`.
    void Open(const std::string& title, const std::vector<RequirementLineViewModel>& requirements,
              Selectable& opener);
    void Close();

private:
    Service<IMainUiView> _mainView;
    Service<IInputDeviceManager> _devices;
    Service<IScreenStack> _screens;
    Service<IGameState> _state;
    Ref<MessagePopupView> _popup;
    Ref<Selectable> _opener;
    std::function<void()> _backBefore;
};

}  // namespace vaylorn
