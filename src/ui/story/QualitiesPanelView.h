#pragma once

#include "content/storage/Repositories.h"
#include "narrative/viewmodels/LineViewModels.h"
#include "ui/story/InfoEntryView.h"
#include "ui/story/StoryPartView.h"
#include "ui/widgets/IconTextItemView.h"

namespace vaylorn {

class CanvasGroup;

/// What a rule did to a quality, in a line beside its icon.
class ChangeLineView final : public IconTextItemView {
public:
    FIELDS(IconTextItemView)
};

/// An outcome: its text, and what has changed. What matters most stands first; the steps of a story stand
/// under the story's name.
class QualitiesPanelView final : public StoryPartView {
public:
    FIELDS(StoryPartView, _title, _primary, _secondary, _unlisted, _group, _extraIndicator, _rule, _knot)

    using Lines = std::vector<Shared<TextLineViewModel>>;

    void Populate(const std::string& title, const std::string& description, const Lines& lines);
    /// In place of the description, or of the first line that tells of a change.
    void ShowText(const std::string& text, bool inSections);
    /// Marks it as something that the player has not read before.
    void ShowExtraIndicator() { _extraIndicator->SetActive(true); }
    /// For a panel that stands in a card.
    void ApplyDescriptionMargin();
    /// Comes in gently.
    void Appear();

private:
    static std::vector<const QualityViewModel*> ListedChanges(const Lines& lines);
    Transform& SectionFor(const QualityViewModel& change) const;
    void AddRow(const QualityViewModel& change);
    void AddFacet(const QualityViewModel& change);
    void AddItem(Transform& section, const QualityViewModel& change);
    InfoEntryView& RowFor(const QualityViewModel& facet);

    Ref<Label> _title;
    Ref<Transform> _primary;
    Ref<Transform> _secondary;
    /// What is told without an icon.
    Ref<Label> _unlisted;
    Ref<CanvasGroup> _group;
    Ref<GameObject> _extraIndicator;
    /// Shown once there is anything in the sections.
    Ref<GameObject> _rule;
    Ref<GameObject> _knot;

    Service<IQualityRepository> _qualities{this};
    std::vector<Ref<InfoEntryView>> _rows;
};

}  // namespace vaylorn
