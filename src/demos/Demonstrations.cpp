#include "demos/Demonstrations.h"

#include "engine/assets/Assets.h"
#include "engine/objects/World.h"

namespace vaylorn {

bool IsDemonstration(std::string_view scene) {
    return Assets::Exists("demos/scenes/" + std::string(scene) + ".json");
}

void RegisterDemonstrationTypes() {
    // Each subfolder has a function of its own.
    RegisterComponent<DemonstrationStage>();
}

void DemonstrationStage::Awake() { World::Get().SetActiveScene(*Object().GetScene()); }

}  // namespace vaylorn
