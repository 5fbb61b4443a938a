#include "ui/ship/ItemIconCellView.h"

#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

void ItemIconCellView::Setup(const HeldQualityViewModel& entry, bool showsCount) {
    _picture->Show(entry.LevelIcon, entry.QualityKind, entry.QualityCategory);
    if (showsCount) {
        _picture->SetCountText(std::to_string(entry.Level));
    } else {
        _picture->HideCount();
    }
    Tooltips().Bind(Button->Object(), entry.QualityName, entry.Description);
}

}  // namespace vaylorn
