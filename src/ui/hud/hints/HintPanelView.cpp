#include "ui/hud/hints/HintPanelView.h"

#include "ui/hud/hints/HintPlaces.h"

namespace vaylorn {

void HintPanelView::StandBesideRightPanel(bool isOpen) {
    MoveHintTo(GetRectTransform(), isOpen ? _besideRightPanel : 1);
}

void HintPanelView::LateUpdate() {
    _group->SetShown(HasRoomForHints(*_state));

    if (RowParent().ChildCount() == 0) return;
    RectTransform& rect = GetRectTransform();
    const float lacking =
        RectTransform::From(&RowParent().Child(0))->Height() - _scroller->Viewport().Height();
    if (std::abs(lacking) > 1) rect.SetSize({rect.Width(), rect.Height() + lacking});
}

}  // namespace vaylorn
