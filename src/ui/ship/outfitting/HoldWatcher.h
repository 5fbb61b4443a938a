#pragma once

#include "engine/objects/GameObject.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/above/IDiscardScreen.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

/// Keeps the count of the hold true, however things come and go. At sea, once nothing else is going on, it
/// has the captain lighten a ship that carries too much.
class HoldWatcher final : public Component {
public:
    FIELDS(Component)

    void Awake() override;
    void Update() override;

private:
    Service<IDiscardScreen> _discard{this};
    Service<ICharacterProvider> _characters{this};
    Service<IQualityChangeSource> _changes{this};
    Service<IGameState> _state{this};
};

}  // namespace vaylorn
