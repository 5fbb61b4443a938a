#include "ui/reports/FeedbackReportPanel.h"

#include "engine/input/Keyboard.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/FillLabels.h"
#include "ui/UiUtility.h"
#include "ui/widgets/CompanionView.h"

namespace vaylorn {

namespace {

/// A copy, because the action may put another one in its place.
void RunCopy(FeedbackReportPanel::Action action) {
    if (action) action();
}

}  // namespace

void FeedbackReportPanel::Awake() {
    const ReportTexts& texts = ReportTexts::Get();
    FillLabels(GetTransform(), texts.Labels);
    std::vector<std::string> names;
    for (const ReportCategory& category : texts.Categories) names.push_back(category.Name);
    _category->SetOptions(std::move(names));

    _description->SetCharacterLimit(CharacterLimit);
    Listen(_description->Changed(), [this] { RefreshCounter(); });
    Listen(_description->Selected(), [this] { _focusMark->SetActive(true); });
    Listen(_description->Deselected(), [this] { _focusMark->SetActive(false); });
    Listen(_closeButton->Clicked(), [this] { RunCopy(_close); });
    for (Button* const button : {&*_messageButton, &*_successButton, &*_failureButton}) {
        Listen(button->Clicked(), [this] { RunCopy(_proceed); });
    }
    for (const Ref<Button>& button : Object().GetAllInChildren<Button>(true)) {
        SoundClicks(button);
        // The selection stays on the form, whatever lies beneath it.
        UiUtility::LinkRows({{button}});
    }
    UiUtility::LinkRows({{_category}, {_description}, {_submitButton, _closeButton, _moreButton}});
    CreateView<CompanionView>(_backdrop->GetTransform())
        .Setup({{PromptKind::Choose, texts.Choose}, {PromptKind::Back, texts.Back}});
    Hide();
}

void FeedbackReportPanel::Open(Action close) { _close = std::move(close); }

void FeedbackReportPanel::Show(std::unique_ptr<Texture> screenshot, Action close) {
    _close = std::move(close);
    _screenshot = std::move(screenshot);
    _screenshotSprite = _screenshot ? std::make_unique<Sprite>(*_screenshot) : nullptr;
    _thumbnail->SetSprite(_screenshotSprite.get());
    _thumbnail->Object().SetActive(_screenshot != nullptr);
    _category->SetValue(0);
    _description->SetText("");
    RefreshCounter();
    ShowForm();
}

void FeedbackReportPanel::ShowForm() {
    ShowPage(false);
    _description->Select();
}

void FeedbackReportPanel::ShowFormPageTwo() {
    ShowPage(true);
    _pageTwo->GetInChildren<Button>()->Select();
}

void FeedbackReportPanel::ShowPage(bool isSecond) {
    ShowOnly(_form);
    _proceed = nullptr;
    _pageOne->SetActive(!isSecond);
    _pageTwo->SetActive(isSecond);
}

void FeedbackReportPanel::ShowMessage(std::string_view text, bool isButtonEnabled, Action action) {
    ShowOnly(_message);
    _proceed = std::move(action);
    _messageText->SetText(text);
    _messageButton->SetInteractable(isButtonEnabled);
    if (isButtonEnabled) _messageButton->Select();
}

void FeedbackReportPanel::ShowResult(bool isSent, const std::string& place, Action action) {
    ShowOnly(isSent ? _success : _failure);
    _proceed = std::move(action);
    _successText->SetText(Sentence(ReportTexts::Get().Sent, {place}));
    (isSent ? _successButton : _failureButton)->Select();
}

void FeedbackReportPanel::Hide() {
    ShowOnly(nullptr);
    _close = _proceed = nullptr;
    _thumbnail->SetSprite(nullptr);
    _screenshotSprite.reset();
    _screenshot.reset();
}

void FeedbackReportPanel::ShowOnly(const Ref<GameObject>& view) {
    for (GameObject* const other : {&*_form, &*_message, &*_success, &*_failure})
        other->SetActive(view == other);
    _backdrop->SetActive(static_cast<bool>(view));
}

const ReportCategory& FeedbackReportPanel::SelectedCategory() const {
    return ReportTexts::Get().Categories.at(static_cast<size_t>(_category->Value()));
}

void FeedbackReportPanel::RefreshCounter() const {
    _counter->SetText(Sentence(ReportTexts::Get().Counter, {Utf16Length(Description()), CharacterLimit}));
}

void FeedbackReportPanel::DescribeCategories() const {
    const std::vector<Ref<Label>> labels = _category->ItemLabels();
    for (size_t i = 0; i < labels.size(); ++i)
        labels[i]->SetText(ReportTexts::Get().Categories[i].Description);
}

void FeedbackReportPanel::Update() {
    const bool wasListOpen = std::exchange(_wasListOpen, _category->IsOpen());
    const bool wasWriting = std::exchange(_wasWriting, _description->IsWriting());
    if (_wasListOpen && !wasListOpen) DescribeCategories();
    if (!_close) return;

    if (Keyboard::WentDown(Key::Tab) && _pageOne->IsActive()) SelectNextControl();
    if (!Keyboard::WentDown(Key::Escape) && (wasWriting || !EventSystem::Get().Input().Cancel)) return;
    wasListOpen ? _category->Close() : GoBack();
}

void FeedbackReportPanel::GoBack() {
    if (_pageTwo->IsActive()) return ShowForm();
    if (_message->IsActive() && !_messageButton->IsInteractable()) return;
    RunCopy(_proceed ? _proceed : _close);
}

// The description takes the arrows and Return for itself, so the keyboard needs another way out of it.
void FeedbackReportPanel::SelectNextControl() const {
    const std::array<Ref<Selectable>, 5> order = {_description, _submitButton, _closeButton, _moreButton,
                                                  _category};
    const auto selected =
        std::ranges::find_if(order, [](const auto& control) { return control->IsSelected(); });
    _category->Close();
    (selected >= order.end() - 1 ? order.front() : selected[1])->Select();
}

}  // namespace vaylorn
