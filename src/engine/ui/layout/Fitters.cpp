#include "engine/ui/layout/Fitters.h"

namespace vaylorn {

void ContentSizeFitter::SetFit(SizeFit width, SizeFit height) {
    _width = width;
    _height = height;
    LayoutChanged();
}

void ContentSizeFitter::Fit(Axis axis) {
    const SizeFit fit = axis == Axis::X ? _width : _height;
    if (fit == SizeFit::None) return;
    const LayoutWish& wish = WholeWish(axis);
    SetFittedLength(axis, fit == SizeFit::Minimum ? wish.Minimum : wish.Preferred);
}

void AspectRatioFitter::SetMode(AspectMode mode) {
    _mode = mode;
    LayoutChanged();
}

void AspectRatioFitter::SetRatio(float ratio) {
    if (!(ratio > 0) || !std::isfinite(ratio)) return;
    _ratio = ratio;
    LayoutChanged();
}

void AspectRatioFitter::Fit(Axis axis) {
    RectTransform& rect = Rect();
    if (FollowsParent()) {
        if (axis == Axis::X) rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        SetFittedLength(axis, Along(axis, SizeInParent()));
    } else if (_mode == AspectMode::WidthControlsHeight) {
        if (axis == Axis::Y) SetFittedLength(axis, rect.Width() / _ratio);
    } else if (axis == Axis::X) {
        SetFittedLength(axis, rect.Height() * _ratio);
    } else if (!Approximately(rect.Width(), rect.Height() * _ratio)) {
        // The height was settled after the width had followed it: once more.
        LayoutChanged();
    }
}

Vec2F AspectRatioFitter::SizeInParent() const {
    const RectTransform* const parent = Rect().ParentRect();
    if (!parent) return Rect().Rect().Size();
    const Vec2F room = parent->Rect().Size();
    const bool isWidthFull = (room.X < room.Y * _ratio) == (_mode == AspectMode::FitInParent);
    return isWidthFull ? Vec2F{room.X, room.X / _ratio} : Vec2F{room.Y * _ratio, room.Y};
}

}  // namespace vaylorn
