#pragma once

#include "chart/IGameConfiguration.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// Bends a limb so that its tip reaches for a target. It rests while the player's vessel is far away, where
/// nobody sees it.
class RangeGatedIkSolver final : public Component {
public:
    FIELDS(Component, Bones, Tip, Target)

    /// Each below the one before; they turn around their own places.
    std::vector<Ref<Transform>> Bones;
    /// Below the last bone.
    Ref<Transform> Tip;
    Ref<Transform> Target;

    void LateUpdate() override;

private:
    bool IsInRange() const;

    Service<IVesselProvider> _vessels{this};
    Service<IGameConfiguration> _configuration{this};
};

}  // namespace vaylorn
