#include "ui/creation/StepWizardView.h"

#include "content/storage/ResourceLoader.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/UiSelection.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"
#include "ui/creation/CreationTexts.h"
#include "ui/widgets/InputActionBinder.h"

namespace vaylorn {

namespace {

size_t IndexOf(CreationStep step) { return static_cast<size_t>(step) - 1; }

}  // namespace

void StepWizardView::SetButtons(LabelButtonItemView& previous, LabelButtonItemView& next, Selectable& third,
                                CompanionView& prompts) {
    _previous = previous;
    _next = next;
    _third = third;
    _prompts = prompts;
}

StepTabView& StepWizardView::AddPage(StepPageView& page, CreationStep step) {
    if (!_pages.emplace(step, page).second) throw InvalidArgument("a step has one page");
    page.SetActive(false);
    StepTabView& tab = CreateView<StepTabView>(*_tabParent);
    tab.SetLabel(CreationTexts::Get().Wizard.Tabs.at(IndexOf(step)));
    Listen(tab.Clicks(), [this, step] { GoTo(step); });
    _tabs.emplace_back(tab);
    return tab;
}

void StepWizardView::Begin(std::function<void()> finish, std::function<void(LabelButtonItemView&)> lastStep) {
    _finish = std::move(finish);
    _lastStep = std::move(lastStep);
    _isOpen = true;
    GoTo(CreationStep::Past);
    Get<InputActionBinder>()->Bind(
        {}, [this] { StepBy(-1); }, [this] { StepBy(1); }, *_input, false);
    EventSystem::Get().SetNavigation(true);
}

void StepWizardView::CloseTabs() {
    _isOpen = false;
    for (const Ref<StepTabView>& tab : std::exchange(_tabs, {})) tab->Close();
    ButtonParent->Object().SetActive(false);
}

void StepWizardView::GoTo(CreationStep step) {
    SelectTab(step);
    ShowPage(step);
}

void StepWizardView::StepForward() {
    if (_step != CreationStep::Summary) return StepBy(1);
    if (_finish) _finish();
}

void StepWizardView::StepBy(int32_t way) {
    const auto step = static_cast<CreationStep>(static_cast<int32_t>(_step) + way);
    if (_isOpen && _pages.contains(step)) GoTo(step);
}

void StepWizardView::SelectTab(CreationStep step) {
    for (size_t i = 0; i < _tabs.size(); ++i) _tabs[i]->SetHighlighted(i == IndexOf(step));
    const WizardTexts& texts = CreationTexts::Get().Wizard;
    const bool isFirst = step == CreationStep::Past, isLast = step == CreationStep::Summary;
    _previous->SetInteractable(!isFirst);
    _prompts->SetState(PromptKind::PreviousTab, isFirst ? PromptState::Disabled : PromptState::Enabled);
    _prompts->SetState(PromptKind::NextTab, isLast ? PromptState::Disabled : PromptState::Enabled);
    _prompts->SetState(PromptKind::Back, isFirst ? PromptState::Hidden : PromptState::Enabled);
    _next->SetLabel(isLast ? texts.Finish : texts.Next);
    _next->SetInteractable(true);
    if (isLast && _lastStep) _lastStep(*_next);
}

void StepWizardView::ShowPage(CreationStep step) {
    if (step != CreationStep::Summary) ShowStartPanel(false);
    _step = step;
    Portrait->Object().SetActive(step >= CreationStep::Name);
    for (const auto& [other, page] : _pages) page->SetActive(other == step);
    _pages.at(step)->Focus(*this, {_previous->Button(), _third, _next->Button()});
}

void StepWizardView::Select(const Selectable& control) {
    _selected = control.Object();
    _devices->SelectAndRemember(_selected);
    _devices->Reselect();
}

void StepWizardView::ShowTitle(const std::string& text) { UiHelpers::ShowOrHide(*TitleText, text); }

void StepWizardView::ShowStartPanel(bool isOn) {
    _startPanel->SetActive(isOn);
    _stepPanel->SetActive(!isOn);
}

Ref<Sprite> StepWizardView::GetOptionSprite(std::string_view name) const {
    const auto found = std::ranges::find_if(_pictures, [name](const OptionPicture& row) {
        return std::ranges::any_of(row.Keywords,
                                   [name](const std::string& word) { return name.find(word) != name.npos; });
    });
    return ResourceLoader::LoadWithDefault(found == _pictures.end() ? "" : found->Picture);
}

void StepWizardView::LateUpdate() {
    if (!_isOpen || _state->IsBugReportOpen || _state->IsDialogOpen) return;
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (selected && selected->GetTransform().IsBelow(GetTransform())) {
        _selected = selected;
    } else if (_selected && _selected->IsActive()) {
        _devices->SelectAndRemember(_selected);
        _devices->Reselect();
    }
}

}  // namespace vaylorn
