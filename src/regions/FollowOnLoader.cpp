#include "regions/FollowOnLoader.h"

#include "game/SceneFlow.h"

namespace vaylorn {

Routine FollowOnLoader::EnterAnew(Ref<FollowOnLoader> loader) {
    while (loader->_content->IsLoading()) co_yield NextFrame();
    EnterGame(*loader->_state);
}

}  // namespace vaylorn
