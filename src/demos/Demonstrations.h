#pragma once

#include <string_view>

#include "engine/objects/GameObject.h"

namespace vaylorn {

// Scenes that show what components do, apart from the game. They lie in assets/demos/scenes, and
// `--scene NAME` starts one without a captain or a vessel.

bool IsDemonstration(std::string_view scene);
void RegisterDemonstrationTypes();

/// What is made while a demonstration runs ends with its scene.
class DemonstrationStage final : public Component {
public:
    FIELDS(Component, Ambient)

    /// The light that is everywhere in it.
    Colour Ambient;

    void Awake() override;
};

}  // namespace vaylorn
