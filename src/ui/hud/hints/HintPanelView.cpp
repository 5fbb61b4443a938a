#include "ui/hud/hints/HintPanelView.h"

namespace vaylorn {

void HintPanelView::StandBesideRightPanel(bool isOpen) {
    RectTransform& rect = GetRectTransform();
    const Vec2F corner = {isOpen ? _besideRightPanel : 1, 0};
    const Vec2F margin = rect.AnchoredPosition();
    rect.SetAnchors(corner, corner);
    rect.SetAnchoredPosition(margin);
}

void HintPanelView::LateUpdate() {
    // Two open panels leave no place where it would cover nothing.
    const bool hasRoom = !_state->IsMainPanelOpen || !_state->IsOverlayPanelOpen;
    _group->SetShown(hasRoom);

    if (RowParent().ChildCount() == 0) return;
    RectTransform& rect = GetRectTransform();
    const float lacking =
        RectTransform::From(&RowParent().Child(0))->Height() - _scroller->Viewport().Height();
    if (std::abs(lacking) > 1) rect.SetSize({rect.Width(), rect.Height() + lacking});
}

}  // namespace vaylorn
