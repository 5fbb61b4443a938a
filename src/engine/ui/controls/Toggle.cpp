#include "engine/ui/controls/Toggle.h"

namespace vaylorn {

void Toggle::SetOn(bool isOn) {
    if (_isOn == isOn) return;
    SetOnSilently(isOn);
    _changed.Send(isOn);
}

void Toggle::SetOnSilently(bool isOn) {
    _isOn = isOn;
    ShowMark(Colours().FadeTime);
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    ShowMark(0);
}

void Toggle::ShowMark(float seconds) const {
    if (_mark) _mark->FadeAlphaTo(_isOn ? 1 : 0, seconds);
}

void Toggle::OnPointerClick(const PointerEvent& event) {
    if (event.Button == PointerButton::Left && IsInteractable()) SetOn(!_isOn);
}

void Toggle::OnSubmit() {
    if (IsInteractable()) SetOn(!_isOn);
}

}  // namespace vaylorn
