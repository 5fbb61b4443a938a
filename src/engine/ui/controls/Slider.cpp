#include "engine/ui/controls/Slider.h"

namespace vaylorn {

namespace {

/// Of the whole range, for one move.
constexpr float stepPart = 0.1f;

}  // namespace

float Slider::Allowed(float value) const {
    if (!std::isfinite(value)) return _value;
    if (_isWhole) value = std::nearbyint(value);
    return std::max(_minimum, std::min(value, _maximum));
}

void Slider::SetValue(float value) {
    const float old = _value;
    SetValueSilently(value);
    if (_value != old) Changed().Send(_value);
}

void Slider::SetValueSilently(float value) {
    _value = Allowed(value);
    ShowValue();
}

void Slider::SetLimits(float minimum, float maximum) {
    _minimum = minimum;
    _maximum = maximum;
    SetValue(_value);
}

void Slider::SetWhole(bool isWhole) {
    _isWhole = isWhole;
    SetValue(_value);
}

void Slider::OnStep(bool isMore) {
    const float step = _isWhole ? 1 : (_maximum - _minimum) * stepPart;
    SetValue(_value + (isMore ? step : -step));
}

void Slider::OnPushed(float part) { SetValue(_minimum + (_maximum - _minimum) * Clamp01(part)); }

void Slider::ShowValue() {
    const float part = InverseLerp(_minimum, _maximum, _value);
    SetPart(_fill, 0, part);
    SetPart(Handle(), part, part);
}

}  // namespace vaylorn
