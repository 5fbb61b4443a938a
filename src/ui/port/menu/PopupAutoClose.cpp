#include "ui/port/menu/PopupAutoClose.h"

#include "engine/time/Time.h"

namespace vaylorn {

void PopupAutoClose::Update() {
    if (!_gameState->IsVesselDocked || _gameState->IsUsingGamepad) return;
    const bool isUsed = _isDisabled || (Watched && Watched->IsHovered());
    const bool isShown = _popup->IsMenuShown();
    const bool isIdle = isShown && !isUsed;
    _idleSeconds = isIdle ? _idleSeconds + Time::UnscaledDelta() : 0;
    const bool isTimeUp = isIdle && _idleSeconds >= _configuration->PopupAutoCloseDelay;
    if (isTimeUp || (isUsed && !isShown)) _popup->ToggleMenu(false);
}

}  // namespace vaylorn
