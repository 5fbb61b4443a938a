#pragma once

#include "engine/objects/GameObject.h"
#include "state/IGameState.h"
#include "ui/above/IRegionContentLoader.h"

namespace vaylorn {

/// Enters the world anew, with whoever is the character now. Its scene is loaded beside the old world, if
/// there is one.
class FollowOnLoader final : public Component {
public:
    FIELDS(Component)

    void Start() override { StartRoutine(EnterAnew(*this)); }

private:
    static Routine EnterAnew(Ref<FollowOnLoader> loader);

    Service<IRegionContentLoader> _content{this};
    Service<IGameState> _state{this};
};

}  // namespace vaylorn
