#include "ui/ship/QualityJournalPresenter.h"

#include "content/CategoryCodes.h"
#include "engine/ui/layout/Layout.h"
#include "ui/CreateView.h"
#include "ui/UiUtility.h"
#include "ui/ship/ExpandableEntryView.h"
#include "ui/ship/ScrollTargetView.h"
#include "ui/ship/ScrollingPanelView.h"
#include "ui/ship/ShipTexts.h"
#include "ui/widgets/TextViews.h"

namespace vaylorn {

QualityJournalPresenter::QualityJournalPresenter(ICharacterProvider& characters)
    : ScreenPresenterBase(ScreenId::Journal, ShipTexts::Get().Journal), _characters(characters) {}

ScreenPresenterBase::Parts QualityJournalPresenter::Build(Transform& parent) {
    ScrollingPanelView& frame = CreateView<ScrollingPanelView>(parent);
    ScrollTargetView& list = CreateView<ScrollTargetView>(frame.ContentParent());
    list.BindScrollGate([this] { return ShouldAutoSelect(); });
    _scroll = list.Scroll();

    ICharacterProvider::ViewModels entries = _characters.GetHoldingsInCategories({Categories::Journal});
    std::erase_if(entries, [](const HeldQualityViewModel& story) { return story.Level <= 0; });
    // Those that are over stand last.
    std::ranges::stable_partition(entries, std::not_fn(&HeldQualityViewModel::IsFinished));
    Selectables buttons;
    for (const HeldQualityViewModel& story : entries) {
        buttons.emplace_back(AddEntry(story, list.Content()).Button);
    }
    if (entries.empty()) CreateView<NoteTextView>(list.Content()).SetText(ShipTexts::Get().NoStories);
    _hasEntries = !entries.empty();
    UiUtility::LinkListVertical(buttons);
    return {.View = frame,
            .Controls = list.Group(),
            .List = list.Scroll(),
            .FirstSelection = buttons.empty() ? nullptr : Ref<GameObject>(buttons.front()->Object())};
}

ExpandableEntryView& QualityJournalPresenter::AddEntry(const HeldQualityViewModel& story, Transform& parent) {
    const int32_t id = story.QualityId;
    ExpandableEntryView& entry = CreateView<ExpandableEntryView>(parent);
    entry.Setup(story, _isExpanded[id], _characters.Current().TryGet());
    for (const HeldQualityViewModel& item : _characters.GetHoldingsLinkedTo(id)) {
        CreateView<MarkedTextView>(entry.ItemParent()).Setup(item.QualityName, item.Level > 0);
    }
    entry.Clicks().Subscribe(entry, [this, &entry, id] { OnEntryToggled(entry, id); });
    return entry;
}

void QualityJournalPresenter::OnEntryToggled(ExpandableEntryView& entry, int32_t qualityId) {
    if (!IsInputUnblocked()) return;
    entry.ToggleExpanded();
    _isExpanded[qualityId] = entry.IsExpanded();
    if (!entry.IsExpanded()) return;
    Layout::Update();
    UiUtility::ScrollIntoView(*_scroll, entry.GetRectTransform());
}

void QualityJournalPresenter::ShowPrompts(ButtonPromptBar& prompts) {
    if (_hasEntries) prompts.Show(PromptKind::Choose, ShipTexts::Get().Toggle);
    prompts.Show(PromptKind::Back, ShipTexts::Get().Close);
}

}  // namespace vaylorn
