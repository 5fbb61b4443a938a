#pragma once

#include "state/IGameSettings.h"
#include "state/IGameState.h"

namespace vaylorn {

/// The game state of the running game. Made before any other service, so that it pauses and resumes before
/// the others hear of a screen.
class GameStateModel final : public IGameState {
public:
    explicit GameStateModel(IGameSettings& settings);

    bool IsAnythingBlocking() const override;
    void Pause() override;
    void Resume() override;

    /// Clears what screens and flows set; the title does so first of all.
    void Reset();
    /// Ends the subscriptions to all reactive flags and begins anew.
    void Reinitialise();

private:
    void FollowScreens();

    IGameSettings& _settings;
    Subscription _screens, _quickMenu, _docking;
};

}  // namespace vaylorn
