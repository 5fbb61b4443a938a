#include "demos/widgets/ResizingBarView.h"

namespace vaylorn {

namespace {

constexpr float pause = 1;
constexpr float leadingTime = 0.2f;
constexpr float mainTime = 0.5f;
constexpr float trailingTime = 0.6f;

}  // namespace

void ResizingBarView::Awake() {
    _fullSize = _leading->Rect().Size();
    for (const Ref<Image>& bar : {_main, _trailing, _leading}) Resize(*bar, 0);
}

void ResizingBarView::SetValue(float value) {
    if (value == _value) return;
    for (Tween::Handle& glide : _glides) glide.Kill();
    const float change = value - std::exchange(_value, value);
    if (std::abs(change) < SnapThreshold) {
        for (const Ref<Image>& bar : {_main, _trailing, _leading}) Resize(*bar, value);
        return;
    }
    CatchUp(*_leading);
    CatchUp(*_trailing);
    _glides = {Glide(_leading, value, leadingTime).Play(*this),
               Tween::Wait(pause).Append(Glide(_trailing, value, trailingTime)).Play(*this),
               Tween::Wait(change > 0 ? pause : 0).Append(Glide(_main, value, mainTime)).Play(*this)};
}

void ResizingBarView::SetValueImmediate(float value) {
    _value = value;
    Resize(*_main, value);
}

void ResizingBarView::SetColors(const Colour& main, const Colour& leading, const Colour& trailing) {
    _main->SetColour(main);
    _leading->SetColour(leading);
    _trailing->SetColour(trailing);
}

void ResizingBarView::Resize(const Image& bar, float value) const {
    bar.Rect().SetSize({value * _fullSize.X, _fullSize.Y});
}

void ResizingBarView::CatchUp(const Image& bar) const {
    if (_main->Rect().Size().X > bar.Rect().Size().X) bar.Rect().SetSize(_main->Rect().Size());
}

Tween ResizingBarView::Glide(const Ref<Image>& bar, float value, float seconds) const {
    return Tween::To<Vec2F>([bar] { return bar->Rect().Size(); },
                            [bar](Vec2F size) { bar->Rect().SetSize(size); },
                            {value * _fullSize.X, _fullSize.Y}, seconds, Easing::InSine);
}

}  // namespace vaylorn
