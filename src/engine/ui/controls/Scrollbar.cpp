#include "engine/ui/controls/Scrollbar.h"

namespace vaylorn {

namespace {

constexpr float smallestHandle = 0.05f;
constexpr float step = 0.1f;

}  // namespace

Scrollbar::Scrollbar() {
    vaylorn::Navigation navigation;
    navigation.Mode = NavigationMode::None;
    SetNavigation(navigation);
}

void Scrollbar::SetValue(float value) {
    const float old = _value;
    SetValueSilently(value);
    if (_value != old) Changed().Send(_value);
}

void Scrollbar::SetValueSilently(float value) {
    if (_value == Clamp01(value)) return;
    _value = Clamp01(value);
    ShowValue();
}

void Scrollbar::SetSize(float size) {
    if (_size == Clamp01(size)) return;
    _size = Clamp01(size);
    ShowValue();
}

void Scrollbar::OnStep(bool isMore) { SetValue(_value + (isMore ? step : -step)); }

void Scrollbar::OnPushed(float part) {
    const float free = 1 - std::max(_size, smallestHandle);
    SetValue(free > 0 ? (part - (1 - free) / 2) / free : 0);
}

void Scrollbar::ShowValue() {
    const float length = std::max(_size, smallestHandle);
    const float start = _value * (1 - length);
    SetPart(Handle(), start, start + length);
}

}  // namespace vaylorn
