#include "ui/menus/options/OptionControlViews.h"

namespace vaylorn {

void SliderOptionView::Setup(const std::string& prefix, float minimum, float maximum, float value,
                             Changed changed) {
    _prefix = prefix;
    _slider->Changed().RemoveListeners();
    _slider->SetLimits(minimum, maximum);
    _slider->SetValueSilently(value);
    ShowValue(_slider->Value());
    _changed = std::move(changed);
    _slider->Changed().AddListener([this](float now) {
        ShowValue(now);
        if (_changed) _changed(now);
    });
}

void SliderOptionView::ShowValue(float value) {
    const float highest = _slider->Maximum();
    const float percent = highest > 0 ? std::nearbyint(value / highest * 100) : 0;
    _value->SetText(_prefix + ": " + std::to_string(static_cast<int32_t>(percent)) + "%");
}

void SliderOptionView::SetRange(float maximum, float value) {
    const float wanted = maximum < _slider->Value() ? maximum : value;
    const Changed changed = std::exchange(_changed, nullptr);
    _slider->SetLimits(_slider->Minimum(), maximum);
    _slider->SetValueSilently(wanted);
    ShowValue(_slider->Value());
    _changed = changed;
    if (_changed) _changed(_slider->Value());
}

void DropdownOptionView::Setup(const std::string& label, std::vector<std::string> choices, int32_t index,
                               std::function<void(int32_t)> changed) {
    _label->SetText(label);
    _dropdown->Changed().RemoveListeners();
    _dropdown->SetOptions(std::move(choices));
    _dropdown->SetValueSilently(index);
    ShowChoice(_dropdown->Value());
    if (changed) _dropdown->Changed().AddListener(std::move(changed));
}

void DropdownOptionView::ShowChoice(int32_t index) {
    const std::vector<std::string>& choices = _dropdown->Options();
    if (index >= 0 && index < std::ssize(choices)) _value->SetText(choices[static_cast<size_t>(index)]);
}

void ToggleOptionView::Setup(const std::string& label, bool isOn, std::function<void(bool)> changed) {
    _label->SetText(label);
    _toggle->Changed().RemoveListeners();
    _toggle->SetOnSilently(isOn);
    if (changed) _toggle->Changed().AddListener(std::move(changed));
}

}  // namespace vaylorn
