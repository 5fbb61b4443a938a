#include "engine/ui/layout/LayoutElement.h"

namespace vaylorn {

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
