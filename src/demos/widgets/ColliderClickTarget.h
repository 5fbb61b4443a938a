#pragma once

#include "engine/physics/Collider.h"
#include "engine/ui/controls/Button.h"

namespace vaylorn {

/// A button that is as large as the collider on its object, not as its rectangle.
class ColliderClickTarget final : public Button {
public:
    FIELDS(Button)

protected:
    bool LetsRaysIn(Vec2F point) const override {
        const Ref<Collider> shape = Get<Collider>();
        return !shape || shape->OverlapsPoint(GetTransform().ToWorld().Apply(point));
    }
};

}  // namespace vaylorn
