#include "ai/agents/AgentTypes.h"

#include "ai/agents/AgentController.h"
#include "ai/agents/AgentDebugLabel.h"
#include "ai/agents/AgentDistanceCuller.h"
#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/agents/DockingAnimatorDriver.h"
#include "ai/agents/EffectSpawner.h"
#include "ai/agents/PooledPropSpawner.h"
#include "ai/agents/TagFilter.h"
#include "ai/agents/TimedCharge.h"
#include "ai/minds/PassionSelector.h"
#include "ai/minds/ProvocationView.h"
#include "ai/minds/WrathProvocationManager.h"
#include "ai/navigation/AiLocationRegistry.h"
#include "ai/navigation/AiZone.h"
#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/RandomNamePicker.h"
#include "world/TickSource.h"
#include "world/vessel/IVesselCueSink.h"
#include "world/vessel/IVesselProvider.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

void RegisterAgentTypes() {
    Assets::Register<Passion>();
    Assets::Register<Provocation>();
    Assets::Register<Tactic>();
    RegisterComponent<AgentController>();
    RegisterComponent<AgentDebugLabel>();
    RegisterComponent<AgentDistanceCuller>();
    RegisterComponent<AiNavigationGraph>();
    RegisterComponent<AiZone>();
    RegisterComponent<AiZoneGeometry>();
    RegisterComponent<AnimatorParameterDriver>();
    RegisterComponent<DockingAnimatorDriver>();
    RegisterComponent<PooledPropSpawner>();
    RegisterComponent<ProvocationView>();
    RegisterComponent<RouteSpawner>();
    RegisterComponent<TagFilter>();
    RegisterComponent<TimedAreaCharge>();
    RegisterComponent<TimedChargeDeployer>();
    RegisterComponent<TimedVesselCharge>();
    RegisterComponent<WrathProvocationManager>();
}

void BindAgentServices(Container& services) {
    services.Bind<AiLocationRegistry>();
    services.Bind<EffectSpawner>().As<IAgentSpawner>();
    services.Bind<PassionSelector>();
    services.Bind<TacticSelector>();
}

}  // namespace vaylorn
