#include "engine/ui/RectTransform.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/layout/Layout.h"

namespace vaylorn {

namespace {

/// Lists measure their rows in a view as high as numbers go; places that far out would spoil what is computed
/// from them.
constexpr float farthest = 1e9f;

struct AnchorPreset {
    Vec2F Minimum;
    Vec2F Maximum;
    Vec2F Pivot;
};

AnchorPreset PresetOf(Anchor anchor) {
    const auto at = [](float x, float y) { return AnchorPreset{{x, y}, {x, y}, {x, y}}; };
    switch (anchor) {
        case Anchor::TopLeft:
            return at(0, 1);
        case Anchor::Top:
            return at(0.5f, 1);
        case Anchor::TopRight:
            return at(1, 1);
        case Anchor::Left:
            return at(0, 0.5f);
        case Anchor::Right:
            return at(1, 0.5f);
        case Anchor::BottomLeft:
            return at(0, 0);
        case Anchor::Bottom:
            return at(0.5f, 0);
        case Anchor::BottomRight:
            return at(1, 0);
        case Anchor::FillTop:
            return {{0, 1}, {1, 1}, {0.5f, 1}};
        case Anchor::FillBottom:
            return {{0, 0}, {1, 0}, {0.5f, 0}};
        case Anchor::FillLeft:
            return {{0, 0}, {0, 1}, {0, 0.5f}};
        case Anchor::FillRight:
            return {{1, 0}, {1, 1}, {1, 0.5f}};
        case Anchor::Fill:
            return {{0, 0}, {1, 1}, {0.5f, 0.5f}};
        default:
            return at(0.5f, 0.5f);
    }
}

/// What is no number can't be undone later: the old value stays.
Vec2F OnlyNumbers(Vec2F wanted, Vec2F old) {
    return {std::isfinite(wanted.X) ? wanted.X : old.X, std::isfinite(wanted.Y) ? wanted.Y : old.Y};
}

Vec2F Times(Vec2F a, Vec2F b) { return {a.X * b.X, a.Y * b.Y}; }

}  // namespace

void RectTransform::VisitFields(FieldVisitor& visitor) {
    TakeOverPosition();
    VisitField(visitor, "Anchor", _anchor);
    if (_anchor != Anchor::None) SetAnchors(std::exchange(_anchor, Anchor::None));
    VisitField(visitor, "AnchorMin", _anchorMin);
    VisitField(visitor, "AnchorMax", _anchorMax);
    VisitField(visitor, "Pivot", _pivot);
    VisitField(visitor, "AnchoredPosition", _anchoredPosition);
    VisitField(visitor, "Size", _size);
    VisitField(visitor, "GivenSize", _givenSize);
    VisitField(visitor, "Depth", Position.Z);
    VisitField(visitor, "Angle", Angle);
    VisitField(visitor, "Scale", Scale);
    Component::VisitFields(visitor);
}

RectTransform* RectTransform::From(Transform* transform) {
    return transform && typeid(*transform) == typeid(RectTransform) ? static_cast<RectTransform*>(transform)
                                                                    : nullptr;
}

void RectTransform::SetAnchors(Vec2F minimum, Vec2F maximum) {
    TakeOverPosition();
    _anchorMin = OnlyNumbers(minimum, _anchorMin);
    _anchorMax = OnlyNumbers(maximum, _anchorMax);
    Place();
}

void RectTransform::SetAnchors(Anchor anchor) {
    const AnchorPreset preset = PresetOf(anchor);
    TakeOverPosition();
    _pivot = preset.Pivot;
    for (const Axis axis : {Axis::X, Axis::Y}) {
        if (Along(axis, preset.Minimum) == Along(axis, preset.Maximum)) continue;
        Along(axis, _size) = Along(axis, _anchoredPosition) = 0;
    }
    SetAnchors(preset.Minimum, preset.Maximum);
}

void RectTransform::SetPivot(Vec2F pivot) {
    TakeOverPosition();
    _pivot = OnlyNumbers(pivot, _pivot);
    Place();
}

Vec2F RectTransform::AnchoredPosition() const { return _anchoredPosition + (Position.XY() - _lastPosition); }

void RectTransform::SetAnchoredPosition(Vec2F position) {
    TakeOverPosition();
    _anchoredPosition = OnlyNumbers(position, _anchoredPosition);
    Place();
}

void RectTransform::SetSize(Vec2F size) {
    _givenSize = {-1, -1};
    _size = OnlyNumbers(size, _size);
    Place();
}

Vec2F RectTransform::OffsetMin() const { return AnchoredPosition() - Times(_size, _pivot); }

Vec2F RectTransform::OffsetMax() const { return AnchoredPosition() + Times(_size, Vec2F{1, 1} - _pivot); }

void RectTransform::SetOffsetMin(Vec2F offset) {
    const Vec2F upper = OffsetMax();
    SetSize(upper - offset);
    SetAnchoredPosition(offset + Times(_size, _pivot));
}

void RectTransform::SetOffsetMax(Vec2F offset) {
    const Vec2F lower = OffsetMin();
    SetSize(offset - lower);
    SetAnchoredPosition(lower + Times(_size, _pivot));
}

Vec2F RectTransform::FullSize() const {
    const Vec2F span = _anchorMax - _anchorMin;
    Vec2F size = _size;
    if (span != Vec2F()) {
        if (const RectTransform* const parent = ParentRect()) size += Times(parent->FullSize(), span);
    }
    return {std::max(size.X, 0.0f), std::max(size.Y, 0.0f)};
}

Vec2F RectTransform::GivenSize() const {
    return {_givenSize.X < 0 ? _size.X : _givenSize.X, _givenSize.Y < 0 ? _size.Y : _givenSize.Y};
}

RectF RectTransform::Rect() const {
    const Vec2F size = FullSize();
    return {-size.X * _pivot.X, -size.Y * _pivot.Y, size.X, size.Y};
}

void RectTransform::SetLength(Axis axis, float length) {
    const RectTransform* const parent = ParentRect();
    const float outer = parent ? Along(axis, parent->FullSize()) : 0;
    Vec2F size = _size;
    Along(axis, size) = length - outer * Along(axis, _anchorMax - _anchorMin);
    SetSize(size);
}

void RectTransform::SetLayoutLength(Axis axis, float length) {
    if (Along(axis, _givenSize) < 0) Along(axis, _givenSize) = std::max(0.0f, Along(axis, _size));
    const Vec2F given = _givenSize;
    _isBeingArranged = true;
    SetLength(axis, length);
    _isBeingArranged = false;
    _givenSize = given;
}

void RectTransform::SetSpan(Axis axis, float start, float length) {
    TakeOverPosition();
    if (Along(axis, _givenSize) < 0) Along(axis, _givenSize) = std::max(0.0f, Along(axis, _size));
    const float corner = axis == Axis::X ? 0 : 1;
    const float pivot = Along(axis, _pivot);
    Along(axis, _anchorMin) = Along(axis, _anchorMax) = corner;
    Along(axis, _size) = length;
    Along(axis, _anchoredPosition) = axis == Axis::X ? start + pivot * length : -start - (1 - pivot) * length;
    _isBeingArranged = true;
    Place();
    _isBeingArranged = false;
}

std::array<Vec3F, 4> RectTransform::WorldCorners() const {
    const RectF rect = Rect();
    const Affine2F toWorld = ToWorld();
    const float depth = WorldPosition().Z;
    const auto corner = [&](float x, float y) { return Vec3F(toWorld.Apply({x, y}), depth); };
    return {corner(rect.X, rect.Y), corner(rect.X, rect.YMax()), corner(rect.XMax(), rect.YMax()),
            corner(rect.XMax(), rect.Y)};
}

Vec2F RectTransform::FromScreen(Vec2F point) const {
    const Ref<Canvas> canvas = Object().GetInParents<Canvas>();
    return ToWorld().Inverse().Apply(canvas ? canvas->ToWorldPoint(point) : point);
}

void RectTransform::SetWorldPosition(Vec3F position) {
    Transform::SetWorldPosition(position);
    _anchoredPosition = OnlyNumbers(Position.XY() - AnchorPlace(), _anchoredPosition);
    _lastPosition = Position.XY();
}

void RectTransform::Awake() { Place(); }
void RectTransform::OnEnable() { Layout::MarkChanged(*this); }
void RectTransform::OnDisable() { Layout::MarkChanged(*this); }

void RectTransform::OnHierarchyChanged() {
    Place();
    Layout::MarkChanged(*this);
}

Vec2F RectTransform::AnchorPlace() const {
    const RectTransform* const parent = ParentRect();
    if (!parent) return {};
    return Times(parent->FullSize(), _anchorMin + Times(_anchorMax - _anchorMin, _pivot) - parent->_pivot);
}

void RectTransform::TakeOverPosition() {
    _anchoredPosition = OnlyNumbers(AnchoredPosition(), _anchoredPosition);
    _lastPosition = Position.XY();
}

void RectTransform::Place() {
    TakeOverPosition();
    const Vec2F place = AnchorPlace() + _anchoredPosition;
    Position.X = std::clamp(place.X, -farthest, farthest);
    Position.Y = std::clamp(place.Y, -farthest, farthest);
    _lastPosition = Position.XY();

    const Vec2F size = FullSize();
    const bool isWider = size.X != _lastSize.X;
    const bool isHigher = size.Y != _lastSize.Y;
    if (!isWider && !isHigher && _pivot == _lastPivot) return;
    _lastSize = size;
    _lastPivot = _pivot;
    ForEachChildRect([](RectTransform& child) {
        child.Place();
        if (Layout::FollowsParent(child)) Layout::MarkChanged(child);
    });
    if (!_isBeingArranged) return Layout::MarkChanged(*this);
    if (isWider) Layout::MarkResized(*this, Axis::X);
    if (isHigher) Layout::MarkResized(*this, Axis::Y);
}

}  // namespace vaylorn
