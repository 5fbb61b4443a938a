#include "ui/widgets/OptionCyclerView.h"

#include "ui/widgets/ClickableWords.h"

namespace vaylorn {

void OptionCyclerView::Awake() { LeadClicks(*_value, *_next); }

void OptionCyclerView::Setup(std::vector<std::string> choices, std::function<void(int32_t)> changed) {
    Unbind();
    _choices = std::move(choices);
    _changed = std::move(changed);
    SetIndex(0);
    Listen(_previous->Clicked(), [this] { Previous(); });
    Listen(_next->Clicked(), [this] { Next(); });
}

void OptionCyclerView::SetIndex(int32_t index) {
    const int32_t last = static_cast<int32_t>(_choices.size()) - 1;
    _index = std::clamp(index, 0, std::max(0, last));
    _value->SetText(CurrentChoice());
}

std::string OptionCyclerView::CurrentChoice() const { return _choices.empty() ? "–" : _choices[_index]; }

void OptionCyclerView::SelectChoice(std::string_view text) {
    const auto found = std::ranges::find(_choices, text);
    if (found != _choices.end()) SetIndex(static_cast<int32_t>(found - _choices.begin()));
}

void OptionCyclerView::Step(int32_t way) {
    if (_choices.empty()) return;
    const int32_t count = static_cast<int32_t>(_choices.size());
    SetIndex((_index + way + count) % count);
    if (_changed) _changed(_index);
}

}  // namespace vaylorn
