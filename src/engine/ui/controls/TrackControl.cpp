#include "engine/ui/controls/TrackControl.h"

#include "engine/ui/Canvas.h"

namespace vaylorn {

void TrackControl::OnEnable() {
    Selectable::OnEnable();
    ShowValue();
}

Axis TrackControl::TrackAxis() const {
    return _direction == Direction::Right || _direction == Direction::Left ? Axis::X : Axis::Y;
}

bool TrackControl::IsAlongTrack(Direction direction) const {
    const bool isSideways = direction == Direction::Left || direction == Direction::Right;
    return isSideways == (TrackAxis() == Axis::X);
}

Ref<Selectable> TrackControl::FindNeighbour(Direction direction) const {
    const bool isOwnMove = Navigation().Mode != NavigationMode::Explicit && IsAlongTrack(direction);
    return isOwnMove ? nullptr : Selectable::FindNeighbour(direction);
}

void TrackControl::OnMove(Direction direction) {
    if (!IsAlongTrack(direction) || FindNeighbour(direction)) return Selectable::OnMove(direction);
    if (IsInteractable()) OnStep(direction == _direction);
}

void TrackControl::SetPart(const Ref<RectTransform>& rect, float start, float end) const {
    if (!rect) return;
    const Axis axis = TrackAxis();
    Vec2F lower = rect->AnchorMin();
    Vec2F upper = rect->AnchorMax();
    Along(axis, lower) = IsReversed() ? 1 - end : start;
    Along(axis, upper) = IsReversed() ? 1 - start : end;
    rect->SetAnchors(lower, upper);
}

float TrackControl::PartAt(Vec2F screenPoint) const {
    const RectTransform* const track = _handle ? _handle->ParentRect() : &Rect();
    const RectF area = track->Rect();
    const Vec2F place = track->FromScreen(screenPoint) - area.Position();
    const float length = Along(TrackAxis(), area.Size());
    const float part = length > 0 ? Along(TrackAxis(), place) / length : 0;
    return IsReversed() ? 1 - part : part;
}

void TrackControl::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (event.Button != PointerButton::Left || !IsInteractable()) return;
    _grip = 0;
    if (_handle && _handle->ContainsScreenPoint(event.Position)) {
        const Vec2F middle = _handle->ToWorld().Apply(_handle->Rect().Center());
        const Ref<Canvas> canvas = GetCanvas();
        const Vec2F pointer = canvas ? canvas->ToWorldPoint(event.Position) : event.Position;
        _grip = PartAt(event.Position) - PartAt(event.Position + middle - pointer);
    } else {
        OnPushed(PartAt(event.Position));
    }
}

void TrackControl::OnDrag(const PointerEvent& event) {
    if (event.Button == PointerButton::Left && IsInteractable()) OnPushed(PartAt(event.Position) - _grip);
}

}  // namespace vaylorn
