#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "ui/ScreenPresenterBase.h"

namespace vaylorn {

class ExpandableEntryView;

/// The stories that the captain is in, and how they stand. Which entries are open is remembered.
class QualityJournalPresenter final : public ScreenPresenterBase {
public:
    FIELDS(ScreenPresenterBase)

    explicit QualityJournalPresenter(ICharacterProvider& characters);

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;

private:
    ExpandableEntryView& AddEntry(const HeldQualityViewModel& story, Transform& parent);
    void OnEntryToggled(ExpandableEntryView& entry, int32_t qualityId);

    ICharacterProvider& _characters;
    std::map<int32_t, bool> _isExpanded;
    Ref<ScrollView> _scroll;
    bool _hasEntries = false;
};

}  // namespace vaylorn
