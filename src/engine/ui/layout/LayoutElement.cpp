#include "engine/ui/layout/LayoutElement.h"

namespace vaylorn {

void LayoutElement::SetMinimum(Axis axis, float length) {
    Vec2F size = _minimum;
    Along(axis, size) = length;
    SetMinimum(size);
}

void LayoutElement::SetPreferred(Axis axis, float length) {
    Vec2F size = _preferred;
    Along(axis, size) = length;
    SetPreferred(size);
}

void LayoutElement::SetIgnored(bool isIgnored) {
    if (_isIgnored == isIgnored) return;
    _isIgnored = isIgnored;
    LayoutChanged();
}

void LayoutElement::Set(Vec2F& place, Vec2F value) {
    if (place == value) return;
    place = value;
    LayoutChanged();
}

}  // namespace vaylorn
