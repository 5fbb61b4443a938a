#pragma once

#include "engine/input/Mouse.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/events/Handlers.h"

namespace vaylorn {

/// Lets an object that explains this one follow the pointer while it is here.
class TooltipFollower final : public Component, public IHoverHandler {
public:
    FIELDS(Component, _tooltip)

    void OnPointerEnter(const PointerEvent&) override { _tooltip->Object().SetActive(true); }
    void OnPointerExit(const PointerEvent&) override { _tooltip->Object().SetActive(false); }
    void Update() override {
        constexpr Vec2F besidePointer = {10, -20};
        const RectTransform* const parent = _tooltip->ParentRect();
        if (!parent || !_tooltip->Object().IsActive()) return;
        _tooltip->SetAnchoredPosition(parent->FromScreen(Mouse::Position()) + besidePointer);
    }

private:
    Ref<RectTransform> _tooltip;
};

}  // namespace vaylorn
