#pragma once

#include "engine/objects/GameObject.h"
#include "presentation/input/IInputDeviceService.h"

namespace vaylorn {

/// Lets the tabs' buttons and the second choice work a control.
class InputActionBinder final : public Component {
public:
    FIELDS(Component)

    /// With a third callback, for the second choice, all three run only while the control is selected.
    void Bind(std::function<void()> third, std::function<void()> onPreviousTab,
              std::function<void()> onNextTab, IInputDeviceService& input, bool selectionRequired);
    void Dispose() { _subscriptions.Dispose(); }

private:
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
