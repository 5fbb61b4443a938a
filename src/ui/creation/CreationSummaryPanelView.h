#pragma once

#include "narrative/viewmodels/QualityViewModels.h"
#include "rules/KnownQualities.h"
#include "ui/creation/StepWizardView.h"
#include "ui/widgets/QualityRowView.h"

namespace vaylorn {

/// What was chosen for a new captain. Texts are empty where nothing was.
struct CreationSummary {
    std::optional<int32_t> PrimaryId, FollowUpId, SecondaryId;
    /// Of the form of address.
    std::optional<int32_t> NamePanelValue;
    std::string PrimaryTitle, PrimaryDescription, PrimaryMarkedText;
    std::string FollowUpTitle, FollowUpDescription, FollowUpMarkedText;
    std::string SecondaryTitle, SecondaryDescription;
    std::string Name;
    /// What the pictures of the choices are found by.
    std::string PrimaryIconName, FollowUpIconName, SecondaryIconName;

    bool IsWhole() const { return PrimaryId && FollowUpId && SecondaryId && !Name.empty(); }
};

/// The last page of the wizard: the three choices, and what they give.
class CreationSummaryPanelView final : public StepPageView {
public:
    FIELDS(StepPageView, _icons, _labels, _continuation, _rows, _rowNames)

    using Previews = std::vector<HeldQualityViewModel>;

    /// `summarize` is asked each time the page is filled.
    void Setup(std::function<CreationSummary()> summarize, StepWizardView& screen);
    void Refresh();
    /// The four talents, and the past. A row for which there is nothing stays as it is; false when that is
    /// so for the past.
    bool ShowPreviews(const Previews& primary, const Previews& followUp);
    /// What becomes the captain's picture.
    const RectTransform& GetCaptureArea() const { return *_screen->Portrait; }

    void Focus(StepWizardView& screen, const StepButtons& buttons) override;

private:
    std::vector<Ref<OptionCardView>> _icons;
    /// Title, description and gain of the past and of what follows; title and description of the possession;
    /// the name.
    std::vector<Ref<Label>> _labels;
    /// The gain of the possession.
    Ref<Label> _continuation;
    std::vector<Ref<QualityRowView>> _rows;
    std::vector<Ref<Label>> _rowNames;

    Service<IKnownQualities> _known{this};
    Ref<StepWizardView> _screen;
    std::function<CreationSummary()> _summarize;
};

}  // namespace vaylorn
