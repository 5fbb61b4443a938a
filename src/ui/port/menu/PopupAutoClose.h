#pragma once

#include "chart/IGameConfiguration.h"
#include "presentation/input/HoverTracker.h"
#include "state/IGameState.h"
#include "world/above/IPopup.h"

namespace vaylorn {

/// In port, with the mouse: closes the menu of the location when the pointer has been elsewhere for a while,
/// and opens it when the pointer comes back.
class PopupAutoClose final : public Component {
public:
    FIELDS(Component, Watched)

    Ref<HoverTracker> Watched;

    /// The menu stays open.
    void Disable() { _isDisabled = true; }
    void Enable() { _isDisabled = false; }

    void Update() override;

private:
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _gameState{this};
    Service<IPopup> _popup{this};
    bool _isDisabled = false;
    float _idleSeconds = 0;
};

}  // namespace vaylorn
