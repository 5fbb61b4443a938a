#include "presentation/input/PointerHoverHelper.h"

#include "engine/ui/events/EventSystem.h"

namespace vaylorn {

bool PointerHoverHelper::IsBlocked = false;
bool PointerHoverHelper::_isTaken = false;

void PointerHoverHelper::Claim::Release() {
    if (std::exchange(_isHeld, false)) _isTaken = false;
}

std::vector<Ref<GameObject>> PointerHoverHelper::RaycastUiAtPointer() {
    return EventSystem::Get().CastRay(Mouse::Position());
}

bool PointerHoverHelper::TryBeginDrag(MouseButton button, Claim& claim) {
    if (!Mouse::IsHeld(button)) claim.Release();
    if (IsBlocked) return false;
    if (Mouse::WentDown(button) && !_isTaken) claim._isHeld = _isTaken = true;
    return claim._isHeld;
}

bool PointerHoverHelper::TryBeginWorldDrag(MouseButton button, Claim& claim) {
    if (Mouse::WentDown(button) && !claim._isHeld && !RaycastUiAtPointer().empty()) return false;
    return TryBeginDrag(button, claim);
}

}  // namespace vaylorn
