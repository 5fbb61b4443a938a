#include "ui/widgets/LinkedOptionCyclerView.h"

#include "ui/widgets/ClickableWords.h"

namespace vaylorn {

void LinkedOptionCyclerView::Awake() {
    OptionCyclerView::Awake();
    LeadClicks(*_label, NextButton());
}

void LinkedOptionCyclerView::Setup(std::string_view label, std::vector<std::string> choices, int32_t index,
                                   std::function<void(int32_t)> changed) {
    OptionCyclerView::Setup(std::move(choices), std::move(changed));
    _label->SetText(label);
    SetIndex(index);
    _devices->LinkHorizontal(PreviousButton(), NextButton());
}

void LinkedOptionCyclerView::LinkRow(const LinkedOptionCyclerView& upper) {
    _devices->LinkVertical(upper.PreviousButton(), PreviousButton());
    _devices->LinkVertical(upper.NextButton(), NextButton());
}

}  // namespace vaylorn
