#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Steps through a list of texts with two buttons, round and round. A click on its words steps on as well.
class OptionCyclerView : public UiViewBase {
public:
    FIELDS(UiViewBase, _value, _previous, _next)

    /// It begins at the first choice. `changed` gets the number of each one that the player steps to.
    void Setup(std::vector<std::string> choices, std::function<void(int32_t)> changed);
    void Previous() { Step(-1); }
    void Next() { Step(1); }
    int32_t Index() const { return _index; }
    void SetIndex(int32_t index);
    std::string CurrentChoice() const;
    /// Without telling; nothing when it is not among the choices.
    void SelectChoice(std::string_view text);
    Button& PreviousButton() const { return *_previous; }
    Button& NextButton() const { return *_next; }

    void Awake() override;

private:
    void Step(int32_t way);

    Ref<Label> _value;
    Ref<Button> _previous;
    Ref<Button> _next;

    std::vector<std::string> _choices;
    int32_t _index = 0;
    std::function<void(int32_t)> _changed;
};

}  // namespace vaylorn
