#include "regions/FollowOnLoader.h"

#include "game/SceneFlow.h"

namespace vaylorn {

void FollowOnLoader::Construct(IRegionContentLoader& content, IGameState& state) {
    _content = &content;
    _state = &state;
}

Routine FollowOnLoader::EnterAnew(Ref<FollowOnLoader> loader) {
    while (loader->_content->IsLoading()) co_yield NextFrame();
    EnterGame(*loader->_state);
}

}  // namespace vaylorn
