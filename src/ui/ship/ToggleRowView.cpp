#include "ui/ship/ToggleRowView.h"

namespace vaylorn {

void ToggleRowView::Setup(std::string_view label, bool isOn) {
    _label->SetText(label);
    SetOn(isOn);
}

void ToggleRowView::SetOn(bool isOn) {
    _isOn = isOn;
    _entries->SetActive(!isOn);
    _details->SetActive(isOn);
    _motion->SetBool("Open", isOn);
}

void ToggleRowView::SetNavigation(const Ref<Selectable>& source, const Ref<Selectable>& target) {
    _source = source;
    _target = target;
    ApplyNavigation();
}

void ToggleRowView::ApplyNavigation() const {
    if (!_source || !_target) return;
    Navigation navigation = _source->Navigation();
    navigation.Right = _isOn ? _target : nullptr;
    _source->SetNavigation(navigation);
}

}  // namespace vaylorn
