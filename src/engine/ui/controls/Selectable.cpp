#include "engine/ui/controls/Selectable.h"

#include "engine/time/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/events/PressRules.h"

namespace vaylorn {

namespace {

constexpr float outlineWidth = 3;

std::vector<Selectable*>& Enabled() {
    static std::vector<Selectable*> all;
    return all;
}

Vec2F VectorOf(Direction direction) {
    switch (direction) {
        case Direction::Up:
            return Vec2F::Up;
        case Direction::Down:
            return Vec2F::Down;
        case Direction::Left:
            return Vec2F::Left;
        default:
            return Vec2F::Right;
    }
}

/// The middle of a rectangle in the world, or of one of its edges.
Vec2F WorldPlace(const RectTransform& rect, Vec2F edge) {
    const RectF area = rect.Rect();
    return rect.ToWorld().Apply(area.Center() + Vec2F{edge.X * area.Width / 2, edge.Y * area.Height / 2});
}

}  // namespace

const std::vector<Selectable*>& Selectable::All() { return Enabled(); }

bool Selectable::IsInteractable() const { return _isInteractable && CanvasGroup::AllowsInput(Object()); }

void Selectable::SetInteractable(bool isInteractable) {
    _isInteractable = isInteractable;
    ShowState();
}

void Selectable::SetColours(const StateColours& colours) {
    _colours = colours;
    ShowState();
}

void Selectable::Awake() {
    if (!_picture) _picture = Get<Graphic>();
}

void Selectable::OnEnable() {
    InterfaceComponent::OnEnable();
    Enabled().push_back(this);
    _enabledAt = Time::UnscaledNow();
    _isHovered = _isPressed = false;
    if (_picture) _picture->FadeTo(StateColour(), 0);
}

void Selectable::OnDisable() {
    std::erase(Enabled(), this);
    InterfaceComponent::OnDisable();
}

void Selectable::OnPointerEnter(const PointerEvent&) {
    _isHovered = true;
    ShowState();
}

void Selectable::OnPointerExit(const PointerEvent&) {
    _isHovered = false;
    ShowState();
}

void Selectable::OnPointerDown(const PointerEvent& event) {
    if (event.Button != PointerButton::Left) return;
    if (IsInteractable() && _navigation.Mode != NavigationMode::None) Select();
    _isPressed = true;
    ShowState();
}

void Selectable::OnPointerUp(const PointerEvent& event) {
    if (event.Button != PointerButton::Left) return;
    _isPressed = false;
    ShowState();
}

const Colour& Selectable::StateColour() const {
    if (!IsInteractable()) return _colours.Disabled;
    if (_isPressed) return _colours.Pressed;
    if (IsSelected()) return _colours.Selected;
    return _isHovered ? _colours.Highlighted : _colours.Normal;
}

void Selectable::ShowState() {
    if (_picture && IsActiveAndEnabled()) _picture->FadeTo(StateColour(), _colours.FadeTime);
}

void Selectable::Apply(ShownState& state) const {
    if (!_isInteractable) state.Alpha *= _colours.DisabledAlpha;
}

void Selectable::Draw(CanvasPainter& painter, const ShownState& state) {
    const std::optional<Colour>& outline = EventSystem::Get().SelectionOutline;
    if (!outline || !IsSelected()) return;
    const RectF area = Rect().Rect();
    const float line = outlineWidth;
    // Without the very corners, which are round on most controls.
    for (const RectF& side : {RectF{area.X + line, area.Y, area.Width - 2 * line, line},
                              RectF{area.X + line, area.YMax() - line, area.Width - 2 * line, line},
                              RectF{area.X, area.Y + line, line, area.Height - 2 * line},
                              RectF{area.XMax() - line, area.Y + line, line, area.Height - 2 * line}}) {
        painter.AddRect(state, nullptr, side, {}, outline->WithAlpha(outline->A * state.Alpha));
    }
}

void Selectable::OnMove(Direction direction) {
    // What lies behind something else is passed over, however long a row of it is.
    constexpr int furthest = 50;
    Ref<Selectable> next = FindNeighbour(direction);
    for (int steps = 0; next && steps < furthest && !PressRules::IsInFront(next->Object()); ++steps)
        next = next->FindNeighbour(direction);
    if (next) next->Select();
}

Ref<Selectable> Selectable::FindNeighbour(Direction direction) const {
    const bool isSideways = direction == Direction::Left || direction == Direction::Right;
    switch (_navigation.Mode) {
        case NavigationMode::Explicit:
            if (isSideways) return direction == Direction::Left ? _navigation.Left : _navigation.Right;
            return direction == Direction::Up ? _navigation.Up : _navigation.Down;
        case NavigationMode::Horizontal:
            return isSideways ? FindNearest(direction) : nullptr;
        case NavigationMode::Vertical:
            return isSideways ? nullptr : FindNearest(direction);
        case NavigationMode::Automatic:
            return FindNearest(direction);
        default:
            return nullptr;
    }
}

Ref<Selectable> Selectable::FindNearest(Direction direction) const {
    const Vec2F way = VectorOf(direction);
    const Vec2F start = WorldPlace(Rect(), way);
    Selectable* nearest = nullptr;
    float best = 0;
    for (Selectable* const other : Enabled()) {
        if (other == this || other->_navigation.Mode == NavigationMode::None ||
            !other->IsActiveAndEnabled()) {
            continue;
        }
        const Vec2F distance = WorldPlace(other->Rect(), Vec2F::Zero) - start;
        const float ahead = Dot(way, distance);
        if (ahead <= 0) continue;
        // What is near counts, and what is straight ahead.
        const float score = ahead / distance.SquaredLength();
        if (score > best && other->IsInteractable() && PressRules::IsInFront(other->Object())) {
            best = score;
            nearest = other;
        }
    }
    return nearest;
}

}  // namespace vaylorn
