#pragma once

#include "engine/ui/RectTransform.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Two open panels, or the promotions, leave no place where a hint would cover nothing.
inline bool HasRoomForHints(const IGameState& state) {
    return !state.IsUpgradeScreenOpen && (!state.IsMainPanelOpen || !state.IsOverlayPanelOpen);
}

/// The hint's right edge keeps its margin to this part of the screen's width.
inline void MoveHintTo(RectTransform& hint, float edge) {
    if (hint.AnchorMin().X == edge) return;
    const Vec2F corner = {edge, hint.AnchorMin().Y};
    const Vec2F margin = hint.AnchoredPosition();
    hint.SetAnchors(corner, corner);
    hint.SetAnchoredPosition(margin);
}

}  // namespace vaylorn
