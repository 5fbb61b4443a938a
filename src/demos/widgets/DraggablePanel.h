#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/events/Handlers.h"
#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

/// Shows a group, such as the handles of a panel, while the pointer is over it or its owner asks for it.
class CanvasGroupToggle final : public Component, public IHoverHandler {
public:
    FIELDS(Component, Group)

    Ref<CanvasGroup> Group;

    bool IsVisible() const { return _isForced || _isHovered; }
    void SetForced(bool isForced);
    void SetAlpha(bool isVisible) const { Group->SetAlpha(isVisible ? 1 : 0); }

    void OnEnable() override { SetAlpha(IsVisible()); }
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;

private:
    bool _isForced = false;
    bool _isHovered = false;
};

/// A panel that the player can move, resize by its edges and turn, inside its parent's rectangle. Its anchor
/// is the parent's upper left corner.
class DraggablePanel final : public Component, public IHoverHandler, public IDragHandler {
public:
    FIELDS(Component, Abilities, Handles, MinimumSize, HighlightGraphic, HiddenAlpha, ShownAlpha, FadeTime)
    using NeededTransform = RectTransform;

    // What it lets the player do; these add up.
    static constexpr int32_t Movable = 1;
    static constexpr int32_t LeftEdge = 2;
    static constexpr int32_t TopEdge = 4;
    static constexpr int32_t RightEdge = 8;
    static constexpr int32_t BottomEdge = 16;
    static constexpr int32_t Rotatable = 32;
    int32_t Abilities = 0;

    Ref<CanvasGroupToggle> Handles;
    /// That resizing can reach.
    Vec2F MinimumSize;
    Ref<Graphic> HighlightGraphic;
    float HiddenAlpha = 0.2f;
    float ShownAlpha = 1;
    float FadeTime = 0.2f;

    void Highlight(bool isOn, bool isInstant);
    void HideInstantly() { Highlight(false, true); }
    /// The place in the parent that comes nearest.
    Vec2F ClampToParent(Vec2F position) const;
    void SetClampedPosition(Vec2F position) { Rect().SetAnchoredPosition(ClampToParent(position)); }
    void Move(Vec2F way) { SetClampedPosition(Rect().AnchoredPosition() + way); }

    void OnPointerEnter(const PointerEvent&) override { Highlight(true, false); }
    void OnPointerExit(const PointerEvent&) override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override;

private:
    RectTransform& Rect() const { return static_cast<RectTransform&>(GetTransform()); }
    bool Has(int32_t ability) const { return (Abilities & ability) != 0; }
    void Resize(Vec2F drag);

    bool _isDragging = false;
    Vec2F _startPosition;
    Vec2F _startSize;
    float _startAngle = 0;
};

/// Moves its object along with the pointer that drags it.
class DragToMove final : public Component, public IDragHandler {
public:
    FIELDS(Component)
    using NeededTransform = RectTransform;

    void OnDrag(const PointerEvent& event) override;
};

}  // namespace vaylorn
