#include "game/GameServices.h"

#include "chart/ChartDealer.h"
#include "chart/GameConfiguration.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "chart/libraries/PlayerShipLibrary.h"
#include "chart/libraries/SessionCharacter.h"
#include "content/storage/EntityStores.h"
#include "engine/platform/Application.h"
#include "game/BuildVersionInfo.h"
#include "game/CharacterStatLookup.h"
#include "game/GameStateModel.h"
#include "game/RegionRecordFinder.h"
#include "game/SettingsDefaults.h"
#include "game/SettingsStores.h"
#include "narrative/StoryletIndex.h"
#include "rules/KnownQualities.h"

namespace vaylorn {

namespace {

void BindFiles(Container& services) {
    services.Bind<LogUtility>().As<ILogService>();
    services.BindInstance(*Assets::Load<GameConfiguration>("data/Configuration")).As<IGameConfiguration>();
    services.Bind<StorageFolders>().From([](Container& made) {
        const IGameConfiguration& configuration = made.Resolve<IGameConfiguration>();
        return std::make_unique<StorageFolders>(StorageFolders{.Persistent = Application::UserFolder(),
                                                               .Storage = configuration.StorageFolderName,
                                                               .Content = configuration.DataFolderName});
    });
    services.Bind<FileStorage>().As<IFileStorage>();
    services.Bind<BinaryEntityStore>().As<IEntityStore>();
}

/// The packed lists lie beside the program, or above it where it is one of several.
std::filesystem::path PackedListsFolder() {
    const std::filesystem::path folder = Application::ProgramFolder();
    const std::filesystem::path above = folder / "../content";
    return std::filesystem::is_directory(above) ? above : folder / "content";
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
        return std::make_unique<BuildVersionInfo>(std::move(lists), made.Resolve<IGameConfiguration>(),
                                                  made.Resolve<IFileStorage>(), made.Resolve<ILogService>(),
                                                  PackedListsFolder());
    };
    services.Bind<BuildVersionInfo>().From(make).As<IContentService>();
}

}  // namespace

void BindGameServices(Container& services) {
    BindFiles(services);
    BindContent(services);

    services.Bind<PlayerPrefsStore>().As<ISettingsStore>();
    services.Bind<SettingsDefaults>().As<IGameSettings>();
    services.Bind<GameStateModel>().As<IGameState>();
    services.BindInstance(GameRandom::Shared()).As<IRandomSource>();

    services.Bind<RegionRecordFinder>().As<IRegionDataLookup>();
    services.Bind<ChartDealer>();
    services.BindInstance(*Assets::Load<PlayerShipLibrary>("data/Ships"));
    services.Bind<CharacterStatLookup>().As<IVesselStatSource>();
    services.Bind<CharacterTemplates>().As<ICharacterTemplateSource>();
    services.Bind<EquipmentCatalog>()
        .From([](Container& made) {
            return std::make_unique<EquipmentCatalog>(*Assets::Load<EquipmentLibrary>("data/Equipment"),
                                                      made.Resolve<IQualityRepository>());
        })
        .As<IEquipmentCatalog>();
}

}  // namespace vaylorn
