#pragma once

#include "ai/navigation/AiLocationRegistry.h"
#include "chart/IRegionDataLookup.h"
#include "chart/libraries/StoryletDeckLibrary.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "presentation/input/IInputDeviceService.h"
#include "rules/KnownQualities.h"
#include "world/TickSource.h"
#include "world/above/IChartDiscoveryService.h"
#include "world/above/IDialogService.h"
#include "world/above/IEventScreen.h"
#include "world/above/IMainUiView.h"
#include "world/above/IStatusHudPresenter.h"
#include "world/captain/GameEventHub.h"
#include "world/captain/IAchievementService.h"
#include "world/hints/ITutorialTriggers.h"
#include "world/things/IPropInteractionService.h"
#include "world/things/messages/IMessageService.h"
#include "world/vessel/VesselHeatSupplyTicker.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {

/// What the player's vessel needs of the rest of the game.
struct VesselServices {
    ICharacterProvider& Characters;
    IKnownQualities& Known;
    IQualityRepository& Qualities;
    IQualityChangeSource& Changes;
    IEquipmentService& Equipment;
    VesselHeatSupplyTicker& Ticker;
    ITickSource& Ticks;
    IInputDeviceService& Input;
    IRandomSource& Random;

    IStatusHudPresenter& Instruments;
    ISoundCueService& Sounds;
    IMessageService& Messages;
    IPropInteractionService& Props;
    ITutorialTriggers& Tutorials;
    IDialogService& Dialogs;
    IMainUiView& MainView;
    IEventScreen& Events;
    IAchievementService& Achievements;

    IRegionDataLookup& Regions;
    IChartDiscoveryService& Travel;
    AiLocationRegistry& Locations;
    IStoryletRepository& Storylets;
    StoryletDeckLibrary& SailingEvents;
};

}  // namespace vaylorn
