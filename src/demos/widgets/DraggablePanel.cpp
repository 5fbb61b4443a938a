#include "demos/widgets/DraggablePanel.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/events/EventSystem.h"

namespace vaylorn {

void CanvasGroupToggle::SetForced(bool isForced) {
    if (std::exchange(_isForced, isForced) != isForced) SetAlpha(IsVisible());
}

void CanvasGroupToggle::OnPointerEnter(const PointerEvent&) {
    _isHovered = true;
    SetAlpha(true);
}

void CanvasGroupToggle::OnPointerExit(const PointerEvent&) {
    _isHovered = false;
    SetAlpha(IsVisible());
}

void DraggablePanel::Highlight(bool isOn, bool isInstant) {
    if (HighlightGraphic) {
        HighlightGraphic->FadeAlphaTo(isOn ? ShownAlpha : HiddenAlpha, isInstant ? 0 : FadeTime);
    }
    if (Handles) Handles->SetForced(isOn);
}

void DraggablePanel::OnPointerExit(const PointerEvent&) {
    if (!_isDragging) Highlight(false, false);
}

void DraggablePanel::OnBeginDrag(const PointerEvent&) {
    _isDragging = true;
    _startPosition = Rect().AnchoredPosition();
    _startSize = Rect().Size();
    _startAngle = Rect().Angle;
}

void DraggablePanel::OnDrag(const PointerEvent& event) {
    const RectTransform* const parent = Rect().ParentRect();
    if (!_isDragging || !parent) return;
    const Vec2F press = parent->FromScreen(event.PressPosition), current = parent->FromScreen(event.Position);
    if (Has(Rotatable)) {
        const Vec2F centre = Rect().Position.XY();
        Rect().Angle = _startAngle + DeltaAngle((press - centre).Angle(), (current - centre).Angle());
    }
    if (Has(Movable)) SetClampedPosition(_startPosition + current - press);
    Resize(current - press);
}

void DraggablePanel::Resize(Vec2F drag) {
    // In the panel's own directions; the edge across from the one that is pulled stays where it is.
    const Affine2F turn = Affine2F::From({}, Rect().Angle, {1, 1});
    const Vec2F pull = turn.Inverse().ApplyDirection(drag);
    const Vec2F signs = {Has(LeftEdge) ? -1.0f : 1.0f, Has(BottomEdge) ? -1.0f : 1.0f};
    const Vec2F growth = {Has(LeftEdge | RightEdge) ? pull.X * signs.X : 0,
                          Has(TopEdge | BottomEdge) ? pull.Y * signs.Y : 0};
    if (growth == Vec2F()) return;
    const Vec2F size = {std::max(_startSize.X + growth.X, MinimumSize.X),
                        std::max(_startSize.Y + growth.Y, MinimumSize.Y)};
    Rect().SetSize(size);
    const Vec2F shift = {(size.X - _startSize.X) / 2 * signs.X, (size.Y - _startSize.Y) / 2 * signs.Y};
    SetClampedPosition(_startPosition + turn.ApplyDirection(shift));
}

Vec2F DraggablePanel::ClampToParent(Vec2F position) const {
    const RectTransform* const parent = Rect().ParentRect();
    if (!parent) return Rect().AnchoredPosition();
    return {std::clamp(position.X, 0.0f, parent->Width()), std::clamp(position.Y, -parent->Height(), 0.0f)};
}

void DraggablePanel::OnEndDrag(const PointerEvent&) {
    _isDragging = false;
    if (!EventSystem::Get().IsPointerOver(Object())) Highlight(false, false);
}

void DragToMove::OnDrag(const PointerEvent& event) {
    RectTransform& rect = static_cast<RectTransform&>(GetTransform());
    rect.SetAnchoredPosition(rect.AnchoredPosition() + event.Delta);
}

}  // namespace vaylorn
