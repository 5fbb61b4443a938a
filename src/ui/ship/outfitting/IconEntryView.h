#pragma once

#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/EntryViewBase.h"
#include "ui/UiHelpers.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

/// A thing as its icon, with a tooltip and one action.
class IconEntryView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture)

    void Setup(const HeldQualityViewModel& entry, bool hidesAmount) {
        _qualityId = entry.QualityId;
        Object().Name = entry.QualityName;
        _picture->Show(entry.LevelIcon, entry.QualityKind, entry.QualityCategory);
        hidesAmount ? _picture->HideCount() : _picture->SetCountText(std::to_string(entry.Level));
        Tooltips().Bind(Object(), entry.QualityName, Texts().Describe(entry));
    }
    int32_t QualityId() const { return _qualityId; }
    /// In place of the one before.
    void SetClickAction(std::function<void()> action) {
        Clicks().RemoveListeners();
        UiHelpers::AddClickListener(Button, std::move(action));
    }

private:
    Ref<ItemPicture> _picture;

    int32_t _qualityId = 0;
};

}  // namespace vaylorn
