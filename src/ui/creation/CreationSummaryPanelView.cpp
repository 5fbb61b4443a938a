#include "ui/creation/CreationSummaryPanelView.h"

#include "engine/ui/events/UiSelection.h"
#include "ui/creation/CreationTexts.h"

namespace vaylorn {

void CreationSummaryPanelView::Setup(std::function<CreationSummary()> summarize, StepWizardView& screen) {
    _screen = screen;
    screen.DetailCard = _icons.at(0);
    screen.SecondDetailCard = _icons.at(1);
    screen.ThirdDetailCard = _icons.at(2);
    _summarize = std::move(summarize);
    Refresh();
}

void CreationSummaryPanelView::Refresh() {
    const CreationSummary summary = _summarize();
    const MarkedText possession(summary.SecondaryDescription);
    const auto orBlank = [](const std::string& title, size_t choice) {
        return title.empty() ? CreationTexts::Get().Wizard.Blanks.at(choice) : title;
    };
    const std::array texts = {orBlank(summary.PrimaryTitle, 0),
                              summary.PrimaryDescription,
                              summary.PrimaryMarkedText,
                              orBlank(summary.FollowUpTitle, 1),
                              summary.FollowUpDescription,
                              summary.FollowUpMarkedText,
                              orBlank(summary.SecondaryTitle, 2),
                              possession.Head,
                              summary.Name};
    for (size_t i = 0; i < texts.size(); ++i) _labels.at(i)->SetText(texts[i]);
    _continuation->SetText(possession.Tail);
    const std::array icons = {summary.PrimaryIconName, summary.FollowUpIconName, summary.SecondaryIconName};
    for (size_t i = 0; i < icons.size(); ++i) _icons.at(i)->SetIcon(_screen->GetOptionSprite(icons[i]));
}

bool CreationSummaryPanelView::ShowPreviews(const Previews& primary, const Previews& followUp) {
    Previews all = primary;
    all.insert(all.end(), followUp.begin(), followUp.end());
    const auto show = [&](size_t row, auto isMeant) {
        const auto found = std::ranges::find_if(all, isMeant);
        if (found == all.end()) return false;
        _rows.at(row)->SetActive(true);
        _rows[row]->Setup(*found);
        _rowNames.at(row)->SetText(found->QualityName);
        return true;
    };
    const std::array talents = {_known->Gunnery(), _known->Cunning(), _known->Learning(), _known->Nerve()};
    for (size_t row = 0; row < talents.size(); ++row)
        show(row, [&](const HeldQualityViewModel& gain) { return gain.QualityId == talents[row]->Id; });
    return show(talents.size(), [](const HeldQualityViewModel& gain) {
        return gain.QualityName.find(CreationTexts::Get().Wizard.PastMark) != std::string::npos;
    });
}

void CreationSummaryPanelView::Focus(StepWizardView& screen, const StepButtons& buttons) {
    Refresh();
    const bool isWhole = _summarize().IsWhole();
    if (UiSelection::GetSelected() != &buttons.Middle->Object())
        screen.Select(isWhole ? *buttons.Next : *buttons.Previous);
    UiUtility::SetExplicitNavigation(*buttons.Previous, nullptr, buttons.Middle, nullptr, nullptr);
    UiUtility::SetExplicitNavigation(*buttons.Middle, buttons.Previous, buttons.Next, nullptr, nullptr);
    UiUtility::SetExplicitNavigation(*buttons.Next, buttons.Middle, nullptr, nullptr, nullptr);
    const WizardTexts& texts = CreationTexts::Get().Wizard;
    screen.ShowTitle(isWhole ? texts.SummaryHeader : texts.Unfinished);
    screen.ShowStartPanel(true);
}

}  // namespace vaylorn
