#include "ui/widgets/ToggleIconEntry.h"

#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

void ToggleIconEntry::SetItem(const RequirementLineViewModel& item) {
    _picture->Show(item.QualityImage, item.QualityKind, item.QualityCategory);
    _picture->HideCount();
    SetLocked(item.IsUnmet);
    if (_motion) _motion->SetBool("Shown", !item.IsUnmet);
}

void ToggleIconEntry::SetItemWithTooltip(const RequirementLineViewModel& item) {
    SetItem(item);
    Tooltips().Bind(Object(), "", item.LineText);
}

}  // namespace vaylorn
