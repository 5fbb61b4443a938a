#include "app/WorldDriver.h"

#include "engine/time/Time.h"

namespace vaylorn {

bool WorldDriver::IsHeld() const {
    return _state->IsAnythingBlocking() || _state->IsCharacterCreationOpen || _state->IsIntroShowing ||
           _state->IsTitleActive;
}

void WorldDriver::LateUpdate() {
    // The menu slows the time down by itself.
    if (_state->IsRadialMenuOpen) return;
    const bool isHeld = IsHeld();
    // Of two that lay over one another, each may have left it to the other to let the game go on.
    if (!isHeld && !_state->IsSceneTransitionActive) _state->IsScreenOpen.Set(false);
    if (isHeld || _state->IsScreenOpen) {
        if (!_state->IsPaused) _state->Pause();
    } else if (_state->IsPaused || Time::Scale() == 0) {
        _state->Resume();
    }
}

}  // namespace vaylorn
