#include "ui/story/QualitiesPanelView.h"

#include "content/CategoryCodes.h"
#include "content/storage/ResourceLoader.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"
#include "ui/story/Appearing.h"
#include "ui/story/SignedAmountView.h"

namespace vaylorn {

namespace {

// Of changes: which section tells of them.
constexpr int32_t first = 1;
constexpr int32_t second = 2;
constexpr int32_t none = 3;

bool IsPlain(const QualityViewModel& change) {
    return change.QualityCategory != Categories::Journal &&
           change.QualityCategory != Categories::JournalEntry && change.MilestoneQualityId == 0;
}

/// What is told in words alone has no sum beside it.
bool IsCounted(const QualityViewModel& change) {
    return change.NewLevel != change.PreviousLevel &&
           change.Text.find_first_of("0123456789") != std::string::npos;
}

}  // namespace

void QualitiesPanelView::Populate(const std::string& title, const std::string& description,
                                  const Lines& lines) {
    _extraIndicator->SetActive(false);
    UiHelpers::ShowOrHide(*_title, title);
    UiHelpers::ShowOrHide(*_text, description);
    const std::vector<const QualityViewModel*> changes = ListedChanges(lines);
    for (const QualityViewModel* const change : changes) {
        if (!IsPlain(*change) && change->QualityCategory != Categories::JournalEntry) AddRow(*change);
    }
    for (const QualityViewModel* const change : changes) {
        if (change->QualityCategory == Categories::JournalEntry && change->MilestoneQualityId != 0)
            AddFacet(*change);
    }
    for (const auto& [kind, section] : {std::pair(first, &*_primary), std::pair(second, &*_secondary)}) {
        for (const QualityViewModel* const change : changes) {
            if (change->ChangeKind == kind && IsPlain(*change)) AddItem(*section, *change);
        }
        section->Object().SetActive(section->ChildCount() > 0);
    }
    if (_primary->ChildCount() + _secondary->ChildCount() > 0) {
        _rule->SetActive(true);
        _knot->SetActive(true);
    }
    std::string unlisted;
    for (const Shared<TextLineViewModel>& line : lines) {
        if (line->IsQualityChange || line->Text.empty()) continue;
        if (!unlisted.empty()) unlisted += "\n";
        unlisted += line->Text;
    }
    UiHelpers::ShowOrHide(*_unlisted, unlisted);
}

std::vector<const QualityViewModel*> QualitiesPanelView::ListedChanges(const Lines& lines) {
    std::vector<const QualityViewModel*> changes;
    for (const Shared<TextLineViewModel>& line : lines) {
        const auto* const change = dynamic_cast<const QualityViewModel*>(line.TryGet());
        if (change && change->IsQualityChange && change->QualityCategory != Categories::Hidden)
            changes.push_back(change);
    }
    return changes;
}

Transform& QualitiesPanelView::SectionFor(const QualityViewModel& change) const {
    return change.ChangeKind == first ? *_primary : *_secondary;
}

void QualitiesPanelView::AddRow(const QualityViewModel& change) {
    if (change.ChangeKind == none) return;
    auto& row = CreateView<InfoEntryView>(SectionFor(change));
    // The row has the story's name for its heading.
    QualityViewModel entry = change;
    const std::string name = "<b>" + change.QualityName + "</b>: ";
    if (entry.Text.starts_with(name)) entry.Text.erase(0, name.size());
    row.Setup(entry);
    _rows.push_back(row);
}

void QualitiesPanelView::AddFacet(const QualityViewModel& change) {
    if ((change.PreviousLevel == 0 && change.NewLevel == 0) || change.Text.empty()) return;
    AddItem(RowFor(change).FacetContainer(), change);
}

void QualitiesPanelView::AddItem(Transform& section, const QualityViewModel& change) {
    auto& item = CreateView<ChangeLineView>(section);
    item.Setup(ResourceLoader::Load(change.LevelIcon, SpriteKind::Icon), change.Text);
    if (IsPlain(change) && IsCounted(change)) {
        // It brings the icon along.
        item.HideIcon();
        auto& amount = CreateView<QualityChangeItemView>(item.GetTransform());
        amount.Setup(change);
        amount.GetTransform().SetSiblingIndex(0);
    }
    if (!change.ProgressText.empty()) Tooltips().Bind(item.Object(), "", change.ProgressText);
}

InfoEntryView& QualitiesPanelView::RowFor(const QualityViewModel& facet) {
    const int32_t story = facet.MilestoneQualityId;
    const auto known = std::ranges::find(_rows, story, [](const auto& row) { return row->QualityId(); });
    if (known != _rows.end()) return **known;
    auto& row = CreateView<InfoEntryView>(SectionFor(facet));
    row.Setup(*_qualities->Get(story));
    _rows.push_back(row);
    return row;
}

void QualitiesPanelView::ShowText(const std::string& text, bool inSections) {
    Ref<Label> target = inSections ? _primary->Object().GetInChildren<Label>() : _text;
    if (!target) target = _secondary->Object().GetInChildren<Label>();
    if (target) UiHelpers::ShowOrHide(*target, text);
}

void QualitiesPanelView::ApplyDescriptionMargin() {
    constexpr float right = 28;
    Padding margins;
    margins.Right = right;
    _text->SetMargins(margins);
}

void QualitiesPanelView::Appear() { FadeIn(*this, *_group); }

}  // namespace vaylorn
