#include "engine/ui/InterfaceComponent.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/layout/Layout.h"

namespace vaylorn {

Ref<Canvas> InterfaceComponent::GetCanvas() const { return GetInParents<Canvas>(); }

void InterfaceComponent::OnEnable() {
    RectTransform& rect = Rect();
    // In the order of the object's components, whenever each was enabled.
    const auto& all = Object().Components();
    const auto placeOf = [&](const InterfaceComponent* part) {
        return std::ranges::find(all, part, [](const auto& component) { return component.get(); });
    };
    const auto next = std::ranges::find_if(
        rect._parts, [&](const InterfaceComponent* other) { return placeOf(other) > placeOf(this); });
    rect._parts.insert(next, this);
    LayoutChanged();
}

void InterfaceComponent::OnDisable() {
    RectTransform& rect = Rect();
    std::erase(rect._parts, this);
    if (rect.IsAlive()) LayoutChanged();
}

const LayoutWish& InterfaceComponent::WholeWish(Axis axis) const {
    return Rect()._layout.Wishes[static_cast<size_t>(axis)];
}

void InterfaceComponent::SetFittedLength(Axis axis, float length) const {
    Rect().SetLayoutLength(axis, length);
}

void InterfaceComponent::LayoutChanged() const { Layout::MarkChanged(Rect()); }

}  // namespace vaylorn
