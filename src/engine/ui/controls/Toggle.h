#pragma once

#include "engine/ui/controls/ControlEvent.h"
#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

/// A switch that stays on or off.
class Toggle : public Selectable, public IClickHandler, public ISubmitHandler {
public:
    FIELDS(Selectable, _isOn, _mark, _changed.Calls)

    bool IsOn() const { return _isOn; }
    /// Tells when it changes.
    void SetOn(bool isOn);
    void SetOnSilently(bool isOn);
    ControlEvent<bool>& Changed() { return _changed; }

    void OnEnable() override;
    void OnDestroy() override { _changed.Complete(); }
    void OnPointerClick(const PointerEvent& event) override;
    void OnSubmit() override;

private:
    void ShowMark(float seconds) const;

    bool _isOn = false;
    /// Seen while it is on.
    Ref<Graphic> _mark;
    ControlEvent<bool> _changed;
};

}  // namespace vaylorn
