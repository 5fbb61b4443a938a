#include "ui/creation/ItemCardView.h"

#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

void ItemCardView::SetItem(const HeldQualityViewModel& item) {
    _picture->Show(item.LevelIcon, item.QualityKind, item.QualityCategory);
    _name->SetText(item.QualityName);
    Tooltips().Bind(_picture->Object(), "", item.Description);
}

}  // namespace vaylorn
