#include "world/things/ThingTypes.h"

#include "world/hints/TutorialTriggerEvaluator.h"
#include "world/things/ChartRecords.h"
#include "world/things/ConditionalActivator.h"
#include "world/things/Discovery.h"
#include "world/things/ExplorationMarker.h"
#include "world/things/PropInteractionService.h"
#include "world/things/RadiusTrigger.h"
#include "world/things/ReactiveFlagBehaviour.h"
#include "world/things/SceneMarker.h"
#include "world/things/SceneRelays.h"
#include "world/things/ThingTexts.h"
#include "world/things/TriggerZone.h"
#include "world/things/docks/DockFirstApproachTrigger.h"
#include "world/things/docks/DockParticleTrigger.h"
#include "world/things/messages/AmbientMessageQueue.h"
#include "world/things/messages/BoxTriggerAnimator.h"
#include "world/things/messages/DatedTextPopupTrigger.h"
#include "world/things/scouts/ScoutAnimation.h"
#include "world/things/scouts/Scouts.h"
#include "world/things/scouts/SectorSpawner.h"
#include "world/things/sequences/AnimatorTriggerRelay.h"
#include "world/things/sequences/AttachSequenceEvents.h"
#include "world/things/sequences/SoundAnimationEvent.h"

namespace vaylorn {

void RegisterThingTypes() {
    Assets::Register<DockMessageTable>();
    Assets::Register<Scout>();
    Assets::Register<ScoutLibrary>();
    Assets::Register<ThingTexts>();
    RegisterComponent<AmbientTintReceiver>();
    RegisterComponent<AmbientTintTrigger>();
    RegisterComponent<AnimatorIntSetter>();
    RegisterComponent<AnimatorRestart>();
    RegisterComponent<AnimatorTriggerRelay>();
    RegisterComponent<AttachSequenceEvents>();
    RegisterComponent<BoxTriggerAnimator>();
    RegisterComponent<ChartArea>();
    RegisterComponent<ConditionalActivator>();
    RegisterComponent<DatedTextPopupTrigger>();
    RegisterComponent<Discovery>();
    RegisterComponent<DockFirstApproachTrigger>();
    RegisterComponent<DockParticleTrigger>();
    RegisterComponent<DockPoint>();
    RegisterComponent<ExplorationMarker>();
    RegisterComponent<GammaOnlyBehaviour>();
    RegisterComponent<HideByQuality>();
    RegisterComponent<LabelMarker>();
    RegisterComponent<RadiusTrigger>();
    RegisterComponent<ReactiveFlagBehaviour>();
    RegisterComponent<SceneFlag>();
    RegisterComponent<SceneMarker>();
    RegisterComponent<ScoutAnimation>();
    RegisterComponent<SoundAnimationEvent>();
    RegisterComponent<StaticValueReset>();
    RegisterComponent<TriggerFlagRelay>();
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
