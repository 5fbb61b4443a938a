#pragma once

#include "chart/RegionData.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// All coasts of a scene as a chart draws them, side by side in one picture.
struct DrawnCoasts {
    /// Null for open water.
    std::unique_ptr<Texture> Picture;
    std::vector<ChartInset> Insets;
};

/// Land is what stands still and can be run into: such colliders, and the pictures of their objects.
DrawnCoasts DrawCoasts(const GameObject& root);

}  // namespace vaylorn
