#include "demos/Demonstrations.h"

#include "demos/movers/MoverTypes.h"
#include "demos/runner/Runner.h"
#include "demos/scroller/ScrollerSample.h"
#include "demos/viewers/ViewerTypes.h"
#include "demos/widgets/WidgetTypes.h"
#include "engine/assets/Assets.h"
#include "engine/objects/World.h"
#include "engine/render/Light.h"

namespace vaylorn {

bool IsDemonstration(std::string_view scene) {
    return Assets::Exists("demos/scenes/" + std::string(scene) + ".json");
}

void RegisterDemonstrationTypes() {
    // Each subfolder has a function of its own.
    RegisterComponent<DemonstrationStage>();
    RegisterMoverTypes();
    RegisterRunnerTypes();
    RegisterScrollerSampleTypes();
    RegisterViewerTypes();
    RegisterWidgetTypes();
}

void DemonstrationStage::Awake() {
    World::Get().SetActiveScene(*Object().GetScene());
    Light::SetAmbient(Ambient);
}

}  // namespace vaylorn
