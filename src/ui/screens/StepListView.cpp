#include "ui/screens/StepListView.h"

#include "ui/UiSelection.h"

namespace vaylorn {

namespace {

/// The list covers most of its way to the selection in this time.
constexpr float followTime = 0.06f;

}  // namespace

void StepListView::Setup(std::string_view title, Selectables controls) {
    _title->SetText(title);
    _controls = std::move(controls);
    _index = 0;
}

void StepListView::Refresh() {
    const size_t before = _controls.size();
    std::erase_if(_controls, [](const Ref<Selectable>& control) { return !control; });
    const int32_t gone = static_cast<int32_t>(before - _controls.size());
    _index = std::clamp(_index - gone, 0, std::max(0, Count() - 1));
    UiSelection::Select(nullptr);
    if (!_controls.empty()) UiSelection::Select(_controls[_index]->Object());
}

void StepListView::Update() {
    const auto selected = std::ranges::find_if(
        _controls, [](const Ref<Selectable>& control) { return control && control->IsSelected(); });
    if (selected == _controls.end()) return;
    _index = static_cast<int32_t>(selected - _controls.begin());
    const float target = Count() > 1 ? 1 - static_cast<float>(_index) / static_cast<float>(Count() - 1) : 1;
    const float way = Clamp01(Time::UnscaledDelta() / followTime);
    _scroll->SetVerticalPosition(Lerp(_scroll->VerticalPosition(), target, way));
}

}  // namespace vaylorn
