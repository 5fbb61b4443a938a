#include "app/WorldServices.h"

#include "ai/navigation/AiLocationRegistry.h"
#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "engine/objects/World.h"
#include "engine/reactive/RxHelpers.h"
#include "game/SceneFlow.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "regions/IVesselPlacer.h"
#include "ui/above/IChartCellTracker.h"
#include "ui/hud/ICharacterStatusPresenter.h"
#include "ui/hud/IDeedNotifier.h"
#include "ui/tooltips/ITooltipBinder.h"
#include "ui/upgrades/PromotionNotifier.h"
#include "world/RandomNamePicker.h"
#include "world/above/IChartDiscoveryService.h"
#include "world/above/IChartPresenter.h"
#include "world/above/IEventScreen.h"
#include "world/above/IHudButtonBarPresenter.h"
#include "world/above/IScreenStack.h"
#include "world/above/IStatusHudPresenter.h"
#include "world/captain/ProgressionService.h"
#include "world/hints/ITutorialTriggers.h"
#include "world/things/IPropInteractionService.h"
#include "world/things/messages/IMessageService.h"
#include "world/things/scouts/SectorSpawner.h"
#include "world/trade/IProspectBargainService.h"
#include "world/vessel/IVesselProvider.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

void WorldServices::BeginWorld() {
    World::Get().UnloadScene(SceneNames::Creation);
    _isRunning = true;
    // It closes itself, which lets the game go on: before anything else can open.
    Call(&IChartPresenter::Initialize);

    Call(&ITooltipBinder::Initialize);
    Call(&IMessageService::Initialise);
    Call(&IEventScreen::Initialize);
    Call(&VesselHeatSupplyTicker::Initialise);
    Call(&SectorSpawner::Initialize);
    Call(&IDeedNotifier::Initialize);
    Call(&IProgressionService::Initialise);
    Call(&PromotionNotifier::Initialise);
    Call(&IProspectBargainService::Initialize);
    Call(&AiLocationRegistry::Initialise);
    Call(&IRandomNamePicker::FillPools);
    Call(&ITutorialTriggers::Initialize);
    Call(&IPropInteractionService::Reset);
    Call(&ISoundCueService::Start);
    Call(&IScreenStack::Start);

    _subscriptions.Add(_state.RegionLoadedEvent.Subscribe([this] { OnRegionLoaded(); }));
    _subscriptions.Add(RxHelpers::WhereSelect(
        _state.IsSceneTransitionActive, [this] { Stop(); }, true));
}

void WorldServices::WelcomeVessel() {
    Call(&IChartPresenter::RepaintFog);
    Call(&IEventScreen::ResumeCurrentStorylet);
    Call(&IStatusHudPresenter::Show);
    Call(&IHudButtonBarPresenter::Show);
    Call(&ICharacterStatusPresenter::Open);
}

void WorldServices::OnRegionLoaded() {
    if (!_services.Resolve<IVesselProvider>().VesselTransform()) {
        // No dock has the name of the place where the character was stored.
        SpawnVesselAtSea(_services.Resolve<IGameConfiguration>().VesselStartPosition);
    }
    if (_state.IsPrologue) Call(&IChartCellTracker::Activate);
}

void WorldServices::SpawnVesselAtSea(Vec3F place) {
    const Shared<CharacterEquipmentModel> character = _services.Resolve<ICharacterProvider>().Current();
    character->ResumeAtMarker = false;
    const Ref<RegionData> region =
        _services.Resolve<IRegionDataLookup>().GetRegionData(*character->ChartSet->FindChart());
    _services.Resolve<IVesselProvider>().SpawnVessel(place, 0);
    if (!ChartGeometry::IsInsideRegion(place.XY(), *region, 0)) {
        const float distance = _services.Resolve<IGameConfiguration>().ArrivalDistance;
        _services.Resolve<IVesselPlacer>().PlaceVesselAtRegionDistance(distance);
    }
    WelcomeVessel();
}

void WorldServices::Stop() {
    _subscriptions.Dispose();
    _isRunning = false;
    Call(&IHudButtonBarPresenter::ClearSubscriptions);
    Call(&IHudButtonBarPresenter::Close);
    Call(&IChartPresenter::Dispose);
    Call(&IChartCellTracker::Dispose);
    Call(&VesselHeatSupplyTicker::Dispose);
    Call(&SectorSpawner::Dispose);
    Call(&PromotionNotifier::Dispose);
    Call(&IPropInteractionService::Clear);
    Call(&IScreenStack::Reset);
    Call(&IChartDiscoveryService::Reset);
    // A storylet that was left in the middle must not block the next game.
    _state.IsInStorylet.Set(false);
    _state.IsStoryletTransitionRunning.Set(false);
    _state.IsVesselDocked.Set(false);
    _state.IsVesselObjectAttached.Set(false);
    _state.IsFollowUpPending = _state.IsStoryFadingOut = _state.IsExchangePending = false;
}

}  // namespace vaylorn
