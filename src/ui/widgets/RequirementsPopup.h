#pragma once

#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/widgets/MessagePopupView.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IMainUiView.h"

namespace vaylorn {

/// Explains to the gamepad what the icons of an entry's requirements stand for. It holds selection and back
/// action while it is open; the entry that owns it closes it before it ends.
class RequirementsPopup {
public:
    RequirementsPopup(IMainUiView& mainView, IInputDeviceManager& devices, IGameState& state)
        : _mainView(mainView), _devices(devices), _state(state) {}

    /// Nothing without requirements, or while it is open. The selection comes back to `opener`.
    void Open(const std::string& title, const std::vector<RequirementLineViewModel>& requirements,
              Selectable& opener);
    void Close();

private:
    IMainUiView& _mainView;
    IInputDeviceManager& _devices;
    IGameState& _state;
    Ref<MessagePopupView> _popup;
    Ref<Selectable> _opener;
    std::function<void()> _backBefore;
};

}  // namespace vaylorn
