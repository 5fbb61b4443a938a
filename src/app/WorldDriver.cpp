#include "app/WorldDriver.h"

#include "engine/time/Time.h"

namespace vaylorn {

bool WorldDriver::IsHeld() const {
    return _state->IsScreenOpen || _state->IsAnythingBlocking() || _state->IsCharacterCreationOpen ||
           _state->IsIntroShowing || _state->IsTitleActive;
}

void WorldDriver::LateUpdate() {
    // The menu slows the time down by itself.
    if (_state->IsRadialMenuOpen) return;
    if (IsHeld()) {
        if (!_state->IsPaused) _state->Pause();
    } else if (_state->IsPaused || Time::Scale() == 0) {
        _state->Resume();
    }
}

}  // namespace vaylorn
