#include "game/regions/SceneMarker.h"

namespace vaylorn {

DEFINE_FIELDS(SceneMarker, Component, SceneData, RevealObjects)

}  // namespace vaylorn
