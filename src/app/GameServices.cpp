#include "app/GameServices.h"

#include "ai/agents/AgentTypes.h"
#include "chart/ChartDealer.h"
#include "chart/GameConfiguration.h"
#include "chart/RegionRecordFinder.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "chart/libraries/PlayerShipLibrary.h"
#include "content/storage/EntityStores.h"
#include "content/storage/JsonEntitySerializer.h"
#include "engine/base/LogService.h"
#include "engine/platform/Application.h"
#include "engine/platform/WebClient.h"
#include "game/BuildVersionInfo.h"
#include "narrative/BranchOutcomeResolver.h"
#include "narrative/PendingChanges.h"
#include "narrative/QualityChangeReporter.h"
#include "narrative/StoryletIndex.h"
#include "narrative/text/TemplateTokens.h"
#include "presentation/audio/MusicPlayer.h"
#include "presentation/input/InputDeviceService.h"
#include "rules/KnownQualities.h"
#include "rules/session/SessionStore.h"
#include "state/GameStateModel.h"
#include "state/SettingsDefaults.h"
#include "state/SettingsStores.h"
#include "ui/flow/InputDeviceManager.h"
#include "ui/flow/ScreenStack.h"
#include "ui/port/ItemGrantHelper.h"
#include "world/RandomNamePicker.h"
#include "world/TickSource.h"
#include "world/captain/AchievementService.h"
#include "world/captain/CharacterSessionService.h"
#include "world/captain/MusicDirector.h"
#include "world/captain/ProgressionService.h"
#include "world/captain/SessionCharacter.h"
#include "world/captain/SuccessorBuilder.h"
#include "world/captain/TempoKeeper.h"
#include "world/shots/FacingTargetPicker.h"
#include "world/things/ThingTypes.h"
#include "world/trade/ProspectBargainService.h"
#include "world/trade/TradeRules.h"
#include "world/vessel/VesselHeatSupplyTicker.h"
#include "world/vessel/fittings/CharacterStatLookup.h"
#include "world/vessel/fittings/EquipmentSlotController.h"

namespace vaylorn {

namespace {

void BindFiles(Container& services) {
    services.Bind<LogUtility>().As<ILogService>();
    services.BindInstance(*Assets::Load<GameConfiguration>("data/Configuration")).As<IGameConfiguration>();
    services.Bind<StorageFolders>().From([](Container& made) {
        const IGameConfiguration& configuration = made.Resolve<IGameConfiguration>();
        const std::filesystem::path& user = Application::UserFolder();
        const std::string& storage = configuration.StorageFolderName;
        return std::make_unique<StorageFolders>(StorageFolders{
            .Persistent = user,
            .Storage = storage,
            .Content = BuildVersionInfo::FindFolder(user / storage, configuration.DataFolderName)});
    });
    services.Bind<FileStorage>().As<IFileStorage>();
    services.Bind<WebClient>().As<IWebClient>();
    services.Bind<BinaryEntityStore>().As<IEntityStore>();
    services.Bind<JsonEntitySerializer>().As<IEntitySerializer>();
}

/// The packed lists lie beside the program, or above it where it is one of several.
std::filesystem::path PackedListsFolder() {
    const std::filesystem::path folder = Application::ProgramFolder();
    const std::filesystem::path beside = folder / "content";
    return std::filesystem::is_directory(beside) ? beside : folder / "../content";
}

void BindContent(Container& services) {
    services.Bind<LinkQueue>();
    services.Bind<QualityIndex>().As<IQualityRepository>();
    services.Bind<ContentGroupIndex>().As<IContentGroupRepository>();
    services.Bind<StoryletDeckJob>().As<IStoryletDeckRepository>();
    services.Bind<MarketLinker>().As<IMarketRepository>();
    services.Bind<StoryContextIndex>().As<IStoryContextRepository>();
    services.Bind<StoryContextRuleJob>();
    services.Bind<VentureJob>().As<IVentureRepository>();
    services.Bind<QualityMilestoneJob>().As<IQualityMilestoneRepository>();
    services.Bind<StoryletIndex>().As<IStoryletRepository, IContentRootProvider>();
    services.Bind<KnownQualities>().As<IKnownQualities>();

    const auto make = [](Container& made) {
        std::vector<IDataStore*> lists = {
            &made.Resolve<QualityIndex>(),        &made.Resolve<StoryletIndex>(),
            &made.Resolve<ContentGroupIndex>(),   &made.Resolve<StoryletDeckJob>(),
            &made.Resolve<MarketLinker>(),        &made.Resolve<StoryContextIndex>(),
            &made.Resolve<StoryContextRuleJob>(), &made.Resolve<VentureJob>(),
            &made.Resolve<QualityMilestoneJob>()};
        return std::make_unique<BuildVersionInfo>(
            std::move(lists), made.Resolve<IGameConfiguration>(), made.Resolve<StorageFolders>(),
            made.Resolve<IFileStorage>(), made.Resolve<IWebClient>(), PackedListsFolder());
    };
    services.Bind<BuildVersionInfo>().From(make).As<IContentService>();
}

void BindTexts(Container& services) {
    services.Bind<QualityChangeTextB>().As<ITextPostProcessor>();
    services.Bind<QualityChangeReporter>().As<QualityChangeText>();
    services.Bind<QualityChangeReporterHost>().As<IPendingChangeQueue>();
    services.Bind<BranchOutcomeResolver>();
}

/// The character that is played, and the slow clock of its voyage.
void BindCharacter(Container& services) {
    services.Bind<SessionLinker>();
    services.Bind<SessionStore>().As<ISessionService>();
    services.Bind<GameEventHub>().As<IGameEventSink, IQualityChangeSource>();
    services.Bind<CharacterSessionService>().As<ICharacterProvider, IUnsavedTime>();
    services.Bind<EquipmentSlotController>().As<IEquipmentService>();
    services.Bind<TickSource>().As<ITickSource>();
    services.Bind<VesselHeatSupplyTicker>();
    services.BindInstance(*Assets::Load<LevelProgression>("data/Levels"));
    services.Bind<ProgressionService>().As<IProgressionService>();
    services.Bind<SuccessorBuilder>();
    services.Bind<RandomNamePicker>().As<IRandomNamePicker>();
    services.Bind<TradeRules>().As<ITradeRules>();
    services.Bind<ProspectBargainService>().As<IProspectBargainService>();
    services.Bind<ItemGrantHelper>().As<IItemGrantHelper>();
    services.Bind<LocalStoreClient>().As<IStoreClient>();
    services.Bind<AchievementService>().As<IAchievementService>();
}

void BindInput(Container& services) {
    services.Bind<InputDeviceService>().As<IInputDeviceService>();
    services.Bind<InputDeviceManager>().As<IInputDeviceManager>();
    services.Bind<ScreenStack>().As<IScreenStack>();
}

void BindSounds(Container& services) {
    services.BindInstance(*Assets::Load<AudioMixer>("data/Mixer"));
    services.BindInstance(*Assets::Load<SoundSettings>("data/Sounds"));
    services.BindInstance(*Assets::Load<LevelMusicLibrary>("data/LevelMusic"));
    services.Bind<AudioSourcePool>();
    services.Bind<MusicDirector>().As<IMusicDirector>();
    services.Bind<TempoKeeper>();
    // Nobody needs to ask for these: they listen to the game from the first sound on, in this order.
    const auto makeListeners = [&services](MusicPlayer&) {
        services.Resolve<TempoKeeper>();
        services.Resolve<MusicDirector>();
    };
    services.Bind<MusicPlayer>().Then(makeListeners).As<ISoundCueService>();
}

}  // namespace

void BindGameServices(Container& services) {
    BindFiles(services);
    BindContent(services);
    BindTexts(services);
    BindInput(services);
    BindSounds(services);

    services.Bind<PlayerPrefsStore>().As<ISettingsStore>();
    services.Bind<SettingsDefaults>().As<IGameSettings>();
    services.Bind<GameStateModel>().As<IGameState>();
    services.BindInstance(GameRandom::Shared()).As<IRandomSource>();

    services.Bind<RegionRecordFinder>().As<IRegionDataLookup>();
    services.Bind<ChartDealer>();
    services.Bind<FacingTargetPicker>().As<IFacingTargetPicker>();
    services.BindInstance(*Assets::Load<PlayerShipLibrary>("data/Ships"));
    services.Bind<CharacterStatLookup>().As<IVesselStatSource>();
    services.Bind<CharacterTemplates>().As<ICharacterTemplateSource>();
    services.Bind<EquipmentCatalog>()
        .From([](Container& made) {
            return std::make_unique<EquipmentCatalog>(*Assets::Load<EquipmentLibrary>("data/Equipment"),
                                                      made.Resolve<IQualityRepository>());
        })
        .As<IEquipmentCatalog>();
    BindCharacter(services);
    BindThingServices(services);
    BindAgentServices(services);
}

}  // namespace vaylorn
