#pragma once

#include "engine/objects/GameObject.h"
#include "engine/render/Instance.h"

namespace vaylorn {

/// Brightens what stands around it where the surroundings are dark.
class Light : public Component {
public:
    FIELDS(Component, Tint, Intensity, Range, BounceIntensity)

    Colour Tint;
    float Intensity = 1;
    /// In world units; there it has faded to nothing.
    float Range = 500;
    /// Kept for those who set it; light doesn't bounce in the plane.
    float BounceIntensity = 1;

    /// The light that is everywhere; white, where other lights can add nothing, unless it is set.
    static Colour Ambient();
    static void SetAmbient(Colour colour);
    static bool IsDark();
    /// All light that falls on a point of the world.
    static Colour At(Vec2F point);

private:
    Instance<Light> _instance{*this};
};

}  // namespace vaylorn
