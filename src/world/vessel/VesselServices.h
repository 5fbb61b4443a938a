#pragma once

#include "ai/navigation/AiLocationRegistry.h"
#include "chart/libraries/StoryletDeckLibrary.h"
#include "game/IEquipmentService.h"
#include "game/IRegionDataLookup.h"
#include "game/regions/IChartDiscoveryService.h"
#include "presentation/audio/ISoundCueService.h"
#include "presentation/input/IInputDeviceService.h"
#include "rules/KnownQualities.h"
#include "ui/hud/IStatusHudPresenter.h"
#include "ui/screens/IDialogService.h"
#include "ui/screens/IMainUiView.h"
#include "ui/story/IEventScreen.h"
#include "world/GameEventHub.h"
#include "world/IAchievementService.h"
#include "world/ICharacterProvider.h"
#include "world/IMessageService.h"
#include "world/ITutorialTriggers.h"
#include "world/TickSource.h"
#include "world/VesselHeatSupplyTicker.h"
#include "world/things/IPropInteractionService.h"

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
