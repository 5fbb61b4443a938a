#include "ui/ship/ItemIconView.h"

#include "narrative/text/InterfaceTexts.h"
#include "ui/UiHelpers.h"

namespace vaylorn {

void ItemIconView::Setup(const HeldQualityViewModel& entry) {
    _entry = entry;
    _picture->Show(entry.LevelIcon, entry.QualityKind, entry.QualityCategory);
    if (_picture->ShowSceneInstead(entry.LevelIcon)) UiHelpers::FitPicture(_picture->Icon(), Axis::X);
    _picture->SetCount(entry.Level);
    _name->SetText(entry.QualityName);
    _use->Object().SetActive(entry.IsUsable());
    RefreshState();
    const std::string text = Texts().Describe(entry);
    Tooltips().Bind(Object(), entry.QualityName, text);
    Tooltips().Bind(Button->Object(), entry.QualityName, text);
    Tooltips().BindTitle(_use->Object(), InterfaceTexts::Get().UseNote);
    if (!_state->IsVesselDocked) _tinted->SetColour(_tint);
}

void ItemIconView::RefreshState() {
    const bool isInUse = _entry->IsInUse();
    _inUse->SetActive(isInUse);
    _idle->SetActive(!isInUse);
}

}  // namespace vaylorn
