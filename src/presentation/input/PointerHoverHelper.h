#pragma once

#include "engine/input/Mouse.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Who has the mouse: of all that drags over the world and the interface, only the one that began with a
/// press has it until the button is released.
class PointerHoverHelper {
public:
    /// A component's hold on the mouse. It ends with the component at the latest.
    class Claim {
    public:
        Claim() = default;
        Claim(const Claim&) = delete;
        Claim& operator=(const Claim&) = delete;
        ~Claim() { Release(); }

        void Release();

    private:
        friend class PointerHoverHelper;
        bool _isHeld = false;
    };

    /// While it is set nobody gets the mouse.
    static bool IsBlocked;

    static std::vector<Ref<GameObject>> RaycastUiAtPointer();
    /// In each frame: whether the button's press is a drag of the claim's owner.
    static bool TryBeginDrag(MouseButton button, Claim& claim);
    /// The same for the world: a press on the interface is none of its business.
    static bool TryBeginWorldDrag(MouseButton button, Claim& claim);

private:
    static bool _isTaken;
};

}  // namespace vaylorn
