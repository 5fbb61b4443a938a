#pragma once

#include "engine/objects/GameObject.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Stops the game's time while something is open over the world, and lets it go on afterwards: many stop it,
/// and nobody else starts it again.
class WorldDriver final : public Component {
public:
    FIELDS(Component)

    /// After all others have said what they want in this frame.
    static constexpr int UpdateOrder = 1000;

    void LateUpdate() override;

private:
    bool IsHeld() const;

    Service<IGameState> _state{this};
};

}  // namespace vaylorn
