#include "engine/ui/Canvas.h"

#include "engine/base/Log.h"
#include "engine/platform/Screen.h"

namespace vaylorn {

namespace {

RectF Overlap(const RectF& a, const RectF& b) {
    const Vec2F lower{std::max(a.X, b.X), std::max(a.Y, b.Y)};
    const Vec2F upper{std::min(a.XMax(), b.XMax()), std::min(a.YMax(), b.YMax())};
    return RectF::FromCorners(lower, {std::max(lower.X, upper.X), std::max(lower.Y, upper.Y)});
}

/// All that are enabled, the lowest first.
std::vector<Canvas*> canvases;

}  // namespace

void ShownState::Narrow(const RectF& area) {
    const Vec2F corners[] = {ToPixels.Apply({area.X, area.Y}), ToPixels.Apply({area.X, area.YMax()}),
                             ToPixels.Apply({area.XMax(), area.YMax()}),
                             ToPixels.Apply({area.XMax(), area.Y})};
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vec2F::X);
    const auto [low, high] = std::ranges::minmax(corners, {}, &Vec2F::Y);
    Window = Overlap(Window, RectF::FromCorners({left.X, low.Y}, {right.X, high.Y}));
}

void Canvas::SetOrder(int32_t order) {
    _order = order;
    _hasOwnOrder = true;
    if (std::erase(canvases, this) > 0) Enlist();
}

void Canvas::Enlist() { canvases.insert(std::ranges::upper_bound(canvases, _order, {}, &Canvas::_order), this); }

void Canvas::SetReferenceSize(Vec2F size) {
    _referenceSize = size;
    FitScreen();
}

float Canvas::ScaleFactor() const { return Root().Rect().Scale.X; }

const Canvas& Canvas::Root() const {
    const Ref<Transform> above = GetTransform().Parent();
    const Ref<Canvas> outer = above ? above->Object().GetInParents<Canvas>() : nullptr;
    return outer ? outer->Root() : *this;
}

void Canvas::OnEnable() {
    InterfaceComponent::OnEnable();
    Enlist();
    AddOverlay(Ref<Overlay>(this));
    _resizes = Screen::Resized().Subscribe([this] { FitScreen(); });
    FitScreen();
}

void Canvas::OnDisable() {
    _resizes.Dispose();
    RemoveOverlay(Ref<Overlay>(this));
    std::erase(canvases, this);
    InterfaceComponent::OnDisable();
}

void Canvas::FitScreen() {
    if (!IsRoot()) return;
    const Vec2F screen = Screen::Size();
    const bool hasReference = _referenceSize.X > 0 && _referenceSize.Y > 0;
    const float scale = hasReference ? std::min(screen.X / _referenceSize.X, screen.Y / _referenceSize.Y) : 1;
    RectTransform& rect = Rect();
    rect.Scale = {scale, scale, 1};
    rect.SetAnchors(Anchor::BottomLeft);
    rect.SetAnchoredPosition({});
    rect.SetSize(screen / scale);
}

void Canvas::DrawOverlay(Painter& painter) {
    if (!_hasOwnOrder && !IsRoot()) return;
    ShownState state = StateAbove(Rect());
    state.Window = Overlap(state.Window, {0, 0, painter.TargetSize().X, painter.TargetSize().Y});
    _painter.Begin(painter);
    Draw(Rect(), state);
    _painter.End();
}

ShownState Canvas::StateAbove(const RectTransform& rect) const {
    const RectTransform* const parent = rect.ParentRect();
    if (!parent) {
        ShownState state;
        state.Window = {0, 0, Screen::Size().X, Screen::Size().Y};
        if (const Ref<Transform> above = rect.Parent()) state.ToPixels = above->ToWorld();
        return state;
    }
    ShownState state = StateAbove(*parent);
    Enter(*parent, state);
    return state;
}

bool Canvas::Enter(const RectTransform& rect, ShownState& state) const {
    if (!rect.Object().IsActiveSelf()) return false;
    state.ToPixels = state.ToPixels * Affine2F::From(rect.Position.XY(), rect.Angle, rect.Scale.XY());
    for (const InterfaceComponent* const part : rect._parts) {
        if (!part->IsAlive()) continue;
        // A canvas with an order of its own comes at another time.
        if (part->IsDrawnApart() && part != this) return false;
        part->Apply(state);
    }
    return state.Window.Width > 0 && state.Window.Height > 0;
}

void Canvas::Draw(RectTransform& rect, ShownState state) {
    const RectF outerWindow = state.Window;
    if (!Enter(rect, state) || state.Alpha <= 0) return;
    const bool isMasked = state.Window != outerWindow;
    if (isMasked) _painter.PushClip(state.Window);
    for (size_t i = 0; i < rect._parts.size(); ++i) {
        InterfaceComponent& part = *rect._parts[i];
        if (part.IsAlive()) Guarded([&] { return part.Describe(); }, [&] { part.Draw(_painter, state); });
    }
    rect.ForEachChildRect([&](RectTransform& child) { Draw(child, state); });
    if (isMasked) _painter.PopClip();
}

void Canvas::CastRayThroughAll(Vec2F point, std::vector<Ref<GameObject>>& hits) {
    for (const Canvas* const canvas : canvases) {
        const bool isShownItself = canvas->_hasOwnOrder || canvas->IsRoot();
        if (!canvas->IsAlive() || !isShownItself) continue;
        canvas->CastRay(canvas->Rect(), canvas->StateAbove(canvas->Rect()), point, hits);
    }
    std::ranges::reverse(hits);
}

void Canvas::CastRay(const RectTransform& rect, ShownState state, Vec2F point, std::vector<Ref<GameObject>>& hits) const {
    if (!Enter(rect, state) || !state.Window.Contains(point)) return;
    const Vec2F local = state.ToPixels.Inverse().Apply(point);
    bool isHit = false;
    for (const InterfaceComponent* const part : rect._parts) {
        if (!part->IsAlive()) continue;
        if (!part->LetsRaysIn(local)) return;
        isHit |= part->IsHit(local);
    }
    if (isHit && state.BlocksRays) hits.emplace_back(rect.Object());
    rect.ForEachChildRect([&](const RectTransform& child) { CastRay(child, state, point, hits); });
}

}  // namespace vaylorn
