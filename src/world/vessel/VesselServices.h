#pragma once

#include "ai/navigation/AiLocationRegistry.h"
#include "chart/IRegionDataLookup.h"
#include "chart/libraries/StoryletDeckLibrary.h"
#include "game/IEquipmentService.h"
#include "game/regions/IChartDiscoveryService.h"
#include "presentation/audio/ISoundCueService.h"
#include "presentation/input/IInputDeviceService.h"
#include "rules/KnownQualities.h"
#include "ui/dialogs/IDialogService.h"
#include "ui/flow/IMainUiView.h"
#include "ui/hud/instruments/IStatusHudPresenter.h"
#include "ui/story/IEventScreen.h"
#include "world/TickSource.h"
#include "world/captain/GameEventHub.h"
#include "world/captain/IAchievementService.h"
#include "world/captain/ICharacterProvider.h"
#include "world/hints/ITutorialTriggers.h"
#include "world/things/IPropInteractionService.h"
#include "world/things/messages/IMessageService.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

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
