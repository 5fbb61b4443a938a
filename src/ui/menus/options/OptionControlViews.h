#pragma once

#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"
#include "ui/widgets/ClickableWords.h"

namespace vaylorn {

/// Sets a level, and shows it in percent of the highest.
class SliderOptionView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _value, _slider)

    using Changed = std::function<void(float value)>;

    void Setup(const std::string& prefix, float minimum, float maximum, float value, Changed changed);
    void ShowValue(float value);
    /// Tells the value that it comes to.
    void SetRange(float maximum, float value);
    Slider& Control() const { return *_slider; }

private:
    Ref<Label> _value;
    Ref<Slider> _slider;

    std::string _prefix;
    Changed _changed;
};

/// One of many texts, chosen from a list that opens.
class DropdownOptionView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _label, _value, _dropdown)

    void Setup(const std::string& label, std::vector<std::string> choices, int32_t index,
               std::function<void(int32_t)> changed);
    /// Only its text; nothing for a number that no choice has.
    void ShowChoice(int32_t index);
    Dropdown& Control() const { return *_dropdown; }

private:
    Ref<Label> _label;
    Ref<Label> _value;
    Ref<Dropdown> _dropdown;
};

class ToggleOptionView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _label, _toggle)

    void Setup(const std::string& label, bool isOn, std::function<void(bool isOn)> changed);
    void SetState(bool isOn) { _toggle->SetOn(isOn); }
    Toggle& Control() const { return *_toggle; }

    void Awake() override { LeadClicks(*_label, *_toggle); }

private:
    Ref<Label> _label;
    Ref<Toggle> _toggle;
};

}  // namespace vaylorn
