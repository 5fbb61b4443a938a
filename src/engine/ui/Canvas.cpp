#include "engine/ui/Canvas.h"

#include "engine/base/Log.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/ui/WorldCanvas.h"

namespace vaylorn {

namespace {

constexpr RectF everywhere = {-1e9f, -1e9f, 2e9f, 2e9f};

/// All that are enabled, the lowest first.
std::vector<Canvas*> canvases;

}  // namespace

void Canvas::SetOrder(int32_t order) {
    _order = order;
    _hasOwnOrder = true;
    if (std::erase(canvases, this) > 0) Enlist();
}

void Canvas::Enlist() {
    canvases.insert(std::ranges::upper_bound(canvases, _order, {}, &Canvas::_order), this);
}

void Canvas::SetReferenceSize(Vec2F size) {
    _referenceSize = size;
    FitScreen();
}

float Canvas::ScaleFactor() const { return Root().Rect().Scale.X; }

float Canvas::PixelsPerUnit() {
    const auto isOnScreen = [](const Canvas* canvas) { return canvas->IsRoot() && !canvas->IsInWorld(); };
    const auto first = std::ranges::find_if(canvases, isOnScreen);
    return first == canvases.end() ? 1 : (*first)->ScaleFactor();
}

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

bool Canvas::IsInWorld() const { return bool(Root().Get<WorldCanvas>()); }

Vec2F Canvas::ToWorldPoint(Vec2F screenPoint) const {
    const Ref<Camera> camera = IsInWorld() ? Camera::Main() : nullptr;
    return camera ? camera->ScreenToWorld(screenPoint).XY() : screenPoint;
}

Vec2F Canvas::ToScreenPoint(Vec2F worldPoint) const {
    const Ref<Camera> camera = IsInWorld() ? Camera::Main() : nullptr;
    return camera ? camera->WorldToScreen(worldPoint).XY() : worldPoint;
}

void Canvas::FitScreen() {
    if (!IsRoot() || IsInWorld()) return;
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
    if ((_hasOwnOrder || IsRoot()) && !IsInWorld()) {
        Show(painter, {0, 0, painter.TargetSize().X, painter.TargetSize().Y});
    }
}

void Canvas::DrawInWorld(Painter& painter) { Show(painter, everywhere); }

void Canvas::Show(Painter& painter, const RectF& window) {
    _painter.Begin(painter);
    Draw(Rect(), StateAbove(window));
    _painter.End();
}

ShownState Canvas::StateAbove(const RectF& window) const {
    ShownState state;
    const auto enterAbove = [&](const RectTransform& rect, const auto& self) -> void {
        if (const RectTransform* const parent = rect.ParentRect()) {
            self(*parent, self);
            Enter(*parent, state);
        } else if (const Ref<Transform> above = rect.Parent()) {
            state.ToPainter = above->ToWorld();
        }
    };
    enterAbove(Rect(), enterAbove);
    state.Window = window;
    return state;
}

bool Canvas::Enter(const RectTransform& rect, ShownState& state) {
    if (!rect.Object().IsActiveSelf()) return false;
    state.ToPainter = state.ToPainter * Affine2F::From(rect.Position.XY(), rect.Angle, rect.Scale.XY());
    for (const InterfaceComponent* const part : rect._parts) {
        if (part->IsAlive()) part->Apply(state);
    }
    return state.Window.Width > 0 && state.Window.Height > 0;
}

bool Canvas::BelongsToOther(const RectTransform& rect) const {
    return std::ranges::any_of(rect._parts, [&](const InterfaceComponent* part) {
        return part != this && part->IsAlive() && part->IsDrawnApart();
    });
}

void Canvas::Draw(RectTransform& rect, ShownState state) {
    const RectF outerWindow = state.Window;
    if (BelongsToOther(rect) || !Enter(rect, state) || state.Alpha <= 0) return;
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
        const ShownState state = canvas->StateAbove(everywhere);
        canvas->CastRay(canvas->Rect(), state, canvas->ToWorldPoint(point), hits);
    }
    std::ranges::reverse(hits);
}

void Canvas::CastRay(const RectTransform& rect, ShownState state, Vec2F point,
                     std::vector<Ref<GameObject>>& hits) const {
    if (BelongsToOther(rect) || !Enter(rect, state) || !state.Window.Contains(point)) return;
    const Vec2F local = state.ToPainter.Inverse().Apply(point);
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
