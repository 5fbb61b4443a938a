#include "ui/widgets/InputActionBinder.h"

#include "engine/ui/events/UiSelection.h"

namespace vaylorn {

void InputActionBinder::Bind(std::function<void()> third, std::function<void()> onPreviousTab,
                             std::function<void()> onNextTab, IInputDeviceService& input,
                             bool selectionRequired) {
    Dispose();
    const bool needsSelection = third || selectionRequired;
    const auto bind = [&](int32_t action, std::function<void()> callback) {
        if (!callback) return;
        _subscriptions.Add(
            input.PressEvents(action).Subscribe([this, needsSelection, callback = std::move(callback)] {
                if (!IsAlive()) return;
                if (!needsSelection || UiSelection::GetSelected() == &Object()) callback();
            }));
    };
    bind(ActionId::NextTab, std::move(onNextTab));
    bind(ActionId::PreviousTab, std::move(onPreviousTab));
    bind(ActionId::SecondChoice, std::move(third));
}

}  // namespace vaylorn
