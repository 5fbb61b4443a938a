#include "presentation/relays/InterfaceRelays.h"

#include "engine/ui/events/UiSelection.h"
#include "engine/ui/graphics/RawImage.h"

namespace vaylorn {

void SelectionPulse::ResetPulse() {
    _startTime.reset();
    SetAlpha(0);
}

void SelectionPulse::Update() {
    if (!Watched || UiSelection::GetSelected() != Watched) {
        if (_startTime) ResetPulse();
        return;
    }
    if (!_startTime) _startTime = Time::UnscaledNow();
    const double phase = Period > 0 ? 2 * std::numbers::pi / Period * (Time::UnscaledNow() - *_startTime) : 0;
    SetAlpha(Lerp(MinAlpha, MaxAlpha, static_cast<float>(std::cos(phase) + 1) / 2));
}

void SelectionPulse::SetAlpha(float alpha) const {
    if (!Highlight) return;
    Highlight->SetAlpha(alpha);
    if (Highlight->IsEnabled() != (alpha > 0)) Highlight->SetEnabled(alpha > 0);
}

void SelectionClearer::ClearSelection() { UiSelection::Select(nullptr); }

void SelectionClearer::ClearSelectionIf(const Component& component) {
    if (UiSelection::GetSelected() == &component.Object()) ClearSelection();
}

void RectPreset::Start() { Get<RawImage>()->SetPart({-1, -1.5f, 1, 1}); }

void InputModeObjectSwitch::Subscribe() {
    _mode = _state->IsUsingGamepad.Subscribe([this](bool hasGamepad) { Apply(hasGamepad); });
}

void InputModeObjectSwitch::Apply(bool hasGamepad) const {
    const Ref<GameObject> shown = hasGamepad ? GamepadObject : MouseObject;
    for (const Ref<GameObject>& object : {MouseObject, FirstHidden, SecondHidden, GamepadObject}) {
        if (object) object->SetActive(object == shown);
    }
}

}  // namespace vaylorn
