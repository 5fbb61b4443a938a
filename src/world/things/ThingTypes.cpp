#include "world/things/ThingTypes.h"

#include "world/hints/TutorialTriggerEvaluator.h"
#include "world/things/ChartRecords.h"
#include "world/things/Discovery.h"
#include "world/things/ExplorationMarker.h"
#include "world/things/PropInteractionService.h"
#include "world/things/ReactiveFlagBehaviour.h"
#include "world/things/SectorSpawner.h"
#include "world/things/ThingTexts.h"
#include "world/things/TriggerZone.h"
#include "world/things/docks/DockFirstApproachTrigger.h"
#include "world/things/docks/DockParticleTrigger.h"
#include "world/things/messages/AmbientMessageQueue.h"
#include "world/things/messages/BoxTriggerAnimator.h"
#include "world/things/messages/DatedTextPopupTrigger.h"

namespace vaylorn {

void RegisterThingTypes() {
    Assets::Register<DockMessageTable>();
    Assets::Register<ThingTexts>();
    Assets::Register<TutorialLibrary>();
    RegisterComponent<BoxTriggerAnimator>();
    RegisterComponent<ChartArea>();
    RegisterComponent<DatedTextPopupTrigger>();
    RegisterComponent<Discovery>();
    RegisterComponent<DockFirstApproachTrigger>();
    RegisterComponent<DockParticleTrigger>();
    RegisterComponent<DockPoint>();
    RegisterComponent<ExplorationMarker>();
    RegisterComponent<LabelMarker>();
    RegisterComponent<ReactiveFlagBehaviour>();
    RegisterComponent<TriggerZone>();
    RegisterComponent<WorldTextPopup>();
}

void BindThingServices(Container& services) {
    services.BindInstance(*Assets::Load<TutorialLibrary>("data/Tutorials"));
    services.Bind<TutorialTriggerEvaluator>().As<ITutorialTriggers>();
    services.Bind<AmbientMessageQueue>().As<IMessageService>();
    services.BindInstance(*Assets::Load<ScoutLibrary>("data/Scouts"));
    services.Bind<SectorSpawner>();
    services.Bind<PropInteractionService>().As<IPropInteractionService>();
}

}  // namespace vaylorn
