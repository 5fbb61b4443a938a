#pragma once

#include "engine/input/InputElement.h"
#include "engine/objects/Component.h"
#include "game/IContentService.h"
#include "state/IGameState.h"
#include "ui/reports/BugReportPresenter.h"

namespace vaylorn {

class Container;

/// The first object of the game: sets going what everything else needs, and then brings up the title.
class Boot final : public Component {
public:
    FIELDS(Component)

    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void BringUp();
    /// The interface follows the device that the player uses.
    void FollowDevice();

    Service<IContentService> _content{this};
    Service<IGameState> _state{this};
    Service<Container> _services{this};
    DeviceKind _lastDevice = DeviceKind::Keyboard;
    Ref<BugReportPresenter> _reports;
};

}  // namespace vaylorn
