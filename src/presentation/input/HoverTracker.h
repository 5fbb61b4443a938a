#pragma once

#include "engine/objects/GameObject.h"
#include "engine/ui/events/Handlers.h"

namespace vaylorn {

/// Knows whether the pointer is over its object.
class HoverTracker : public Component, public IHoverHandler {
public:
    FIELDS(Component)

    bool IsHovered() const { return _isHovered; }

    void OnPointerEnter(const PointerEvent&) override { Set(true); }
    void OnPointerExit(const PointerEvent&) override { Set(false); }
    void OnDisable() override { Set(false); }

protected:
    virtual void OnChanged() {}

private:
    void Set(bool isHovered) {
        if (std::exchange(_isHovered, isHovered) != isHovered) OnChanged();
    }

    bool _isHovered = false;
};

}  // namespace vaylorn
