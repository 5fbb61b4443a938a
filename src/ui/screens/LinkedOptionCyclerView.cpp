#include "ui/screens/LinkedOptionCyclerView.h"

namespace vaylorn {

void LinkedOptionCyclerView::Setup(std::string_view label, std::vector<std::string> choices, int32_t index,
                                   std::function<void(int32_t)> changed) {
    Unbind();
    _label->SetText(label);
    _choices = std::move(choices);
    _changed = std::move(changed);
    SetIndex(index);
    Listen(_previous->Clicked(), [this] { Previous(); });
    Listen(_next->Clicked(), [this] { Next(); });
    _devices->LinkHorizontal(_previous, _next);
}

void LinkedOptionCyclerView::SetIndex(int32_t index) {
    const int32_t last = static_cast<int32_t>(_choices.size()) - 1;
    _index = std::clamp(index, 0, std::max(0, last));
    _value->SetText(CurrentChoice());
}

std::string LinkedOptionCyclerView::CurrentChoice() const {
    return _choices.empty() ? "–" : _choices[_index];
}

void LinkedOptionCyclerView::SelectChoice(std::string_view text) {
    const auto found = std::ranges::find(_choices, text);
    if (found != _choices.end()) SetIndex(static_cast<int32_t>(found - _choices.begin()));
}

void LinkedOptionCyclerView::LinkRow(const LinkedOptionCyclerView& upper) {
    _devices->LinkVertical(upper._previous, _previous);
    _devices->LinkVertical(upper._next, _next);
}

void LinkedOptionCyclerView::Step(int32_t way) {
    if (_choices.empty()) return;
    const int32_t count = static_cast<int32_t>(_choices.size());
    SetIndex((_index + way + count) % count);
    if (_changed) _changed(_index);
}

}  // namespace vaylorn
