#pragma once

#include "engine/ui/controls/ControlEvent.h"
#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

/// Tells when it is clicked, or submitted while it is selected. A listener may destroy it.
class Button : public Selectable, public IClickHandler, public ISubmitHandler {
public:
    FIELDS(Selectable, _clicked.Calls)

    ControlEvent<>& Clicked() { return _clicked; }
    /// As if the player had clicked, also when the button is not interactable.
    void Click() { _clicked.Send(); }

    void OnDestroy() override { _clicked.Complete(); }
    void OnPointerClick(const PointerEvent& event) override {
        if (event.Button == PointerButton::Left && IsInteractable()) Click();
    }
    void OnSubmit() override {
        if (IsInteractable()) Click();
    }

private:
    ControlEvent<> _clicked;
};

}  // namespace vaylorn
