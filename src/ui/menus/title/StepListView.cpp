#include "ui/menus/title/StepListView.h"

#include "engine/ui/events/UiSelection.h"

namespace vaylorn {

namespace {

/// An entry can be opened and deleted.
constexpr size_t buttonsInEntry = 2;

}  // namespace

void StepListView::Setup(std::string_view title, Selectables controls) {
    _title->SetText(title);
    _controls = std::move(controls);
    _index = 0;
}

std::vector<Selectables> StepListView::Rows() const { return UiUtility::InRows(_controls, buttonsInEntry); }

void StepListView::Refresh() {
    const size_t before = _controls.size();
    std::erase_if(_controls, [](const Ref<Selectable>& control) { return !control; });
    const int32_t gone = static_cast<int32_t>(before - _controls.size());
    _index -= gone;
    // Nothing is above the first entry, and its first button would set sail.
    if (_index < 0) _index = 1;
    _index = std::clamp(_index, 0, std::max(0, Count() - 1));
    UiSelection::Select(nullptr);
    if (!_controls.empty()) UiSelection::Select(_controls[_index]->Object());
}

void StepListView::Update() {
    const int32_t selected = UiUtility::GlideToSelected(*_scroll, _controls, buttonsInEntry);
    if (selected >= 0) _index = selected;
}

}  // namespace vaylorn
