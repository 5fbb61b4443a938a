#pragma once

#include "engine/ui/CanvasPainter.h"
#include "engine/ui/InterfaceComponent.h"

namespace vaylorn {

/// Shows the objects below its own only inside its rectangle; the pointer meets them only there.
class Mask final : public InterfaceComponent {
public:
    FIELDS(InterfaceComponent)

protected:
    void Apply(ShownState& state) const override { state.Narrow(Rect().Rect()); }
};

}  // namespace vaylorn
