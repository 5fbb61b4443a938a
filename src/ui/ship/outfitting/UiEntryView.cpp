#include "ui/ship/outfitting/UiEntryView.h"

#include "chart/libraries/EquipmentItem.h"
#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

void UiEntryView::Setup(const HeldQualityViewModel& entry, const std::string& description, bool hidesCount) {
    Unbind();
    Show(entry, description, hidesCount ? std::nullopt : std::optional(entry.Level));
    Listen(Clicks(), [this] {
        if (!Item) return;
        FocusScreen();
        _picks.Send();
    });
}

}  // namespace vaylorn
