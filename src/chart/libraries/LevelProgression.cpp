#include "chart/libraries/LevelProgression.h"

#include "engine/assets/AssetReader.h"

namespace vaylorn {

void LevelProgression::Read(AssetReader& reader) {
    Asset::Read(reader);
    if (Levels.empty()) reader.Fail("there are no Levels");
}

}  // namespace vaylorn
