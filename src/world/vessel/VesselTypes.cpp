#include "world/vessel/VesselTypes.h"

#include "engine/objects/Prefab.h"
#include "world/vessel/AnimatorStateSetter.h"
#include "world/vessel/CameraScaledSceneObject.h"
#include "world/vessel/CameraZoomRig.h"
#include "world/vessel/DestroyHelper.h"
#include "world/vessel/PlayerShipAssembler.h"
#include "world/vessel/PlayerVesselSystems.h"
#include "world/vessel/QualityGainPopup.h"
#include "world/vessel/QualityThresholdWatcher.h"
#include "world/vessel/VesselTexts.h"

namespace vaylorn {

void RegisterVesselTypes() {
    Assets::Register<VesselTexts>();
    RegisterComponent<AnimatorStateSetter>();
    RegisterComponent<CameraScaledSceneObject>();
    RegisterComponent<CameraZoomRig>();
    RegisterComponent<DestroyHelper>();
    RegisterComponent<PlayerVesselSystems>();
    RegisterComponent<QualityGainPopup>();
    RegisterComponent<QualityThresholdWatcher>();
}

void BindVesselServices(Container& services) {
    services.BindInstance(*Assets::Load<StoryletDeckLibrary>("data/SailingEvents"));
    services.Bind<VesselServices>();
    services.Bind<PlayerShipAssembler>().As<IVesselProvider>();
}

}  // namespace vaylorn
