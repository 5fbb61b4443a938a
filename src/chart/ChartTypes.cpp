#include "chart/ChartTypes.h"

#include "chart/GameConfiguration.h"
#include "chart/TagAssets.h"
#include "chart/libraries/DeedLibrary.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "chart/libraries/FixedTexts.h"
#include "chart/libraries/GamepadIconLibrary.h"
#include "chart/libraries/LevelProgression.h"
#include "chart/libraries/PlayerShipLibrary.h"
#include "chart/libraries/ProjectileLibrary.h"
#include "chart/libraries/StoryletDeckLibrary.h"
#include "chart/libraries/TierColors.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

void RegisterChartTypes() {
    Assets::Register<ActorTag>();
    Assets::Register<CategoryLabels>();
    Assets::Register<DeedLibrary>();
    Assets::Register<EquipmentLibrary>();
    Assets::Register<FlavourTextTable>();
    Assets::Register<GameConfiguration>();
    Assets::Register<GamepadIconLibrary>();
    Assets::Register<LevelProgression>();
    Assets::Register<NameLists>();
    Assets::Register<PlayerShipLibrary>();
    Assets::Register<ProjectileLibrary>();
    Assets::Register<RegionData>();
    Assets::Register<RegionLibrary>();
    Assets::Register<SceneData>();
    Assets::Register<SceneLibrary>();
    Assets::Register<StoryletDeckLibrary>();
    Assets::Register<TextPairTable>();
    Assets::Register<TierColors>();
    Assets::Register<ZoneTag>();
    RegisterComponent<BoostProfile>();
    RegisterComponent<EquipmentItem>();
}

}  // namespace vaylorn
