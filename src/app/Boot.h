#pragma once

#include "engine/input/InputElement.h"
#include "engine/objects/Component.h"
#include "game/IContentService.h"
#include "state/IGameState.h"

namespace vaylorn {

class Container;

/// The first object of the game: sets going what everything else needs, and then brings up the title.
class Boot final : public Component {
public:
    FIELDS(Component)

    void Construct(IContentService& content, IGameState& state, Container& services) {
        _content = &content;
        _state = &state;
        _services = &services;
    }
    void Awake() override;
    void Start() override;
    /// The interface follows the device that the player uses.
    void Update() override;

private:
    IContentService* _content = nullptr;
    IGameState* _state = nullptr;
    Container* _services = nullptr;
    DeviceKind _lastDevice = DeviceKind::Keyboard;
};

}  // namespace vaylorn
