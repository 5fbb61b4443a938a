#include "ui/chart/ChartView.h"

#include "engine/input/Actions.h"
#include "engine/input/Controls.h"
#include "engine/input/InputSetup.h"
#include "engine/input/Mouse.h"
#include "engine/platform/Application.h"
#include "engine/platform/Screen.h"
#include "engine/ui/events/PressRules.h"
#include "engine/ui/events/UiSelection.h"
#include "presentation/camera/AspectLetterbox.h"
#include "presentation/input/IInputDeviceService.h"
#include "presentation/input/PointerHoverHelper.h"
#include "ui/UiViewBase.h"
#include "ui/chart/ChartMarkerView.h"

namespace vaylorn {

namespace {

/// Of the picture that the chart's signs and names are made for. On others all of it grows and shrinks.
constexpr float referenceHeight = 720;
/// From its middle, what no control ever covers.
constexpr Vec2F clearReach = {540, 250};

/// A key moves an axis as a stick would: not at once.
float StepAxis(float velocity, float input) {
    const InputSetup& setup = Controls::Setup();
    if (input == 0) return MoveTowards(velocity, 0, setup.AxisGravity * Time::UnscaledDelta());
    return MoveTowards(velocity, input > 0 ? 1 : -1, setup.AxisSensitivity * Time::UnscaledDelta());
}

}  // namespace

void ChartView::FrameRegion(Vec2F centre, float radius, std::optional<Vec2F> focus,
                            std::vector<Ref<ChartMarkerView>> markers) {
    FitPicture();
    _drag.reset();
    SetZoom(_targetZoom = _farthestZoom = _configuration->ChartZoomMax);
    _markers = std::move(markers);
    _panCentre = centre;
    _panRadius = radius;
    MoveTo(focus.value_or(centre));
}

void ChartView::FitPicture() {
    if (_picture && _screenSize == Screen::Size()) return;
    _screenSize = Screen::Size();
    _picture = AspectLetterbox::MakeFittingTexture();
    _camera = Get<Camera>();
    _camera->Target = *_picture;
    _chartImage->SetTexture(*_picture);
    SetZoom(_zoom);
}

RectF ChartView::PictureArea() const {
    const Vec2F margin = (Screen::Size() - _picture->Size()) / 2;
    return RectF::FromCorners(margin, margin + _picture->Size());
}

float ChartView::ZoomFraction(float zoom) const {
    return (zoom - _configuration->ChartZoomMin) / _configuration->ChartZoomMax;
}

void ChartView::StepZoom(float step) {
    if (!_state->IsChartOpen) return;
    _targetZoom = std::clamp(_targetZoom + step, _configuration->ChartZoomMin, _farthestZoom);
}

void ChartView::ResetZoom() {
    SetZoom(_targetZoom = _savedZoom);
    _farthestZoom = std::max(_farthestZoom, _savedZoom);
    _isKeyPanArmed = _wasSteered = false;
}

void ChartView::ZoomOutTo(Vec2F point) {
    const Vec2F way = point - GetTransform().Position.XY();
    const float needed = std::max(std::abs(way.X) / clearReach.X, std::abs(way.Y) / clearReach.Y);
    if (needed <= _targetZoom) return;
    SetZoom(_targetZoom = needed);
    _farthestZoom = std::max(_farthestZoom, needed);
}

void ChartView::SetZoom(float zoom) {
    _zoom = zoom;
    if (_picture) _camera->OrthographicSize = zoom * referenceHeight / 2;
}

bool ChartView::PointsWithMiddle() const {
    return _state->IsUsingGamepad || (_wasSteered && Controls::LastUsedDevice() == DeviceKind::Keyboard);
}

Vec2F ChartView::Pointer() const { return PointsWithMiddle() ? Screen::Size() / 2 : Mouse::Position(); }

Vec3F ChartView::WorldToScreenPoint(Vec3F point) const {
    return _camera->WorldToScreen(point) + Vec3F(PictureArea().Position());
}

void ChartView::Update() {
    if (!_state->IsChartOpen) return;
    FitPicture();
    PadPan();
    if (!_state->IsUsingGamepad) {
        MouseDrag();
        const bool isInWindow = RectF::FromCorners({}, Screen::Size()).Contains(Mouse::Position());
        if (Mouse::Wheel().Y != 0 && Application::IsFocused() && isInWindow && HasMouse())
            StepZoom(-_scrollZoomStep * Mouse::Wheel().Y);
    }
    if (!Approximately(_zoom, _targetZoom))
        SetZoom(Lerp(_zoom, _targetZoom, _zoomLerpSpeed * Time::UnscaledDelta()));
    _crosshair->SetActive(PointsWithMiddle());
    Hover(FindPointedMarker());
}

void ChartView::MoveTo(Vec2F position) {
    Vec3F& own = GetTransform().Position;
    own = {_panCentre + (position - _panCentre).ClampedTo(_panRadius), own.Z};
}

void ChartView::PadPan() {
    if (Mouse::IsHeld(MouseButton::Left)) return;
    Vec2F direction = {Actions::Value(ActionId::NavigateHorizontal),
                       Actions::Value(ActionId::NavigateVertical)};
    if (!_state->IsUsingGamepad) direction += KeyPan();
    if (direction == Vec2F::Zero || !PressRules::IsInFront(_chartImage->Object())) return;
    _wasSteered = true;
    // What the chart had to show may have taken it further out.
    const float fraction = ZoomFraction(std::min(_zoom, _configuration->ChartZoomMax));
    const float speed = (_padPanZoomBias + 1 - fraction) * _zoom * _padPanSpeed;
    MoveTo(GetTransform().Position.XY() + direction.ClampedTo(1) * (speed * Time::UnscaledDelta()));
}

Vec2F ChartView::KeyPan() {
    const Vec2F keys = {Actions::RawValue(ActionId::Turn), Actions::RawValue(ActionId::Thrust)};
    if (!_isKeyPanArmed) {
        _isKeyPanArmed = keys == Vec2F::Zero;
        return _keyPanVelocity = {};
    }
    return _keyPanVelocity = {StepAxis(_keyPanVelocity.X, keys.X), StepAxis(_keyPanVelocity.Y, keys.Y)};
}

bool ChartView::HasMouse() const {
    const std::vector<Ref<GameObject>> met = PointerHoverHelper::RaycastUiAtPointer();
    return met.empty() || met.front()->GetInParents<UiViewBase>() == _chartImage->GetInParents<UiViewBase>();
}

void ChartView::MouseDrag() {
    if (UiSelection::GetSelected() || !Mouse::IsHeld(MouseButton::Left)) return _drag.reset();
    if (Mouse::WentDown(MouseButton::Left) && HasMouse())
        _drag = Drag{Mouse::Position(), GetTransform().Position.XY()};
    if (!_drag) return;
    const Vec2F way = Mouse::Position() - _drag->StartPointer;
    _drag->IsMoving = _drag->IsMoving || way.Length() > _dragThreshold;
    if (!_drag->IsMoving) return;
    const float speed = (ZoomFraction() + _dragZoomOffset) * _dragSpeed;
    MoveTo(_drag->StartPosition - way * (speed * referenceHeight / _picture->Size().Y));
}

Ref<ChartMarkerView> ChartView::FindPointedMarker() const {
    const Vec2F point = _camera->ScreenToWorld(Pointer() - PictureArea().Position()).XY();
    Ref<ChartMarkerView> nearest;
    float best = std::numeric_limits<float>::infinity();
    for (const Ref<ChartMarkerView>& marker : _markers) {
        if (!marker || !marker->ContainsPoint(point)) continue;
        const float distance = SquaredDistance(point, marker->GetTransform().WorldPosition().XY());
        if (distance >= best) continue;
        best = distance;
        nearest = marker;
    }
    return nearest;
}

void ChartView::Hover(const Ref<ChartMarkerView>& marker) {
    if (marker == _hovered) return;
    if (_hovered) _hovered->HideTooltip();
    const bool isPointedAt = marker && (PointsWithMiddle() || HasMouse());
    _hovered = isPointedAt ? marker : nullptr;
    if (_hovered) _hovered->Select();
}

}  // namespace vaylorn
