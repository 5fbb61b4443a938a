#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "presentation/input/IInputDeviceManager.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A row that steps through a list of texts with two buttons.
class LinkedOptionCyclerView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _label, _value, _previous, _next)

    void Construct(IInputDeviceManager& devices) { _devices = &devices; }

    /// `changed` gets the number of each choice that the player steps to.
    void Setup(std::string_view label, std::vector<std::string> choices, int32_t index,
               std::function<void(int32_t)> changed);
    void Previous() { Step(-1); }
    void Next() { Step(1); }
    int32_t Index() const { return _index; }
    void SetIndex(int32_t index);
    std::string CurrentChoice() const;
    /// Without telling; nothing when it is not among the choices.
    void SelectChoice(std::string_view text);
    /// This row lies below the other one.
    void LinkRow(const LinkedOptionCyclerView& upper);
    Button& PreviousButton() const { return *_previous; }
    Button& NextButton() const { return *_next; }

private:
    void Step(int32_t way);

    Ref<Label> _label;
    Ref<Label> _value;
    Ref<Button> _previous;
    Ref<Button> _next;

    IInputDeviceManager* _devices = nullptr;
    std::vector<std::string> _choices;
    int32_t _index = 0;
    std::function<void(int32_t)> _changed;
};

}  // namespace vaylorn
