#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

void Graphic::FadeTo(const vaylorn::Colour& tint, float seconds) {
    _fade.Kill();
    if (seconds <= 0) {
        _tint = tint;
        return;
    }
    _fade = Tween::To<vaylorn::Colour>([this] { return _tint; }, [this](vaylorn::Colour now) { _tint = now; },
                                       tint, seconds, Easing::Linear)
                .Play(*this, ClockKind::Real);
}

vaylorn::Colour Graphic::ShownColour(const ShownState& state) const {
    vaylorn::Colour colour = _colour * _tint;
    if (_surface) colour = colour * _surface->GetColour(Material::Tint);
    colour.A *= state.Alpha;
    return colour;
}

}  // namespace vaylorn
