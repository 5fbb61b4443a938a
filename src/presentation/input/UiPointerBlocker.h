#pragma once

#include "presentation/input/HoverTracker.h"
#include "state/IGameState.h"

namespace vaylorn {

/// The vessel ignores the pointer while it is over this object.
class UiPointerBlocker final : public HoverTracker {
public:
    FIELDS(HoverTracker)

protected:
    void OnChanged() override {
        // They can lie in one another.
        _hoveredCount += IsHovered() ? 1 : -1;
        _gameState->IsPointerOverUi = _hoveredCount > 0;
    }

private:
    inline static int _hoveredCount = 0;
    Service<IGameState> _gameState{this};
};

}  // namespace vaylorn
