#include "ui/chart/PopupWithPreviewView.h"

#include "chart/RegionData.h"
#include "engine/objects/World.h"
#include "engine/ui/events/UiSelection.h"
#include "ui/chart/ChartTexts.h"

namespace vaylorn {

namespace {

/// The order in which the regions follow each other.
constexpr std::array<int32_t, 4> regionTour = {0, 2, 1, 3};

constexpr int32_t namedActions[] = {ActionId::SecondChoice, ActionId::ThirdChoice, ActionId::PreviousTab,
                                    ActionId::NextTab,      ActionId::Chart,       ActionId::Interact};

}  // namespace

void PopupWithPreviewView::Start() {
    const auto onClick = [this](const Ref<Button>& button, std::function<void()> action) {
        SoundClicks(button);
        Listen(button->Clicked(), [action] {
            // The arrow keys are for the chart, not for the button that was clicked last.
            UiSelection::Select(nullptr);
            action();
        });
    };
    onClick(_closeButton, [this] { Close(); });
    onClick(_previousButton, [this] { StepRegions(false); });
    onClick(_nextButton, [this] { StepRegions(true); });
    onClick(_zoomInButton, [this] { _view->ZoomIn(); });
    onClick(_zoomOutButton, [this] { _view->ZoomOut(); });
    onClick(_fullScreenButton, [this] { ToggleFullScreen(); });
    Tooltips().BindTitle(_fullScreenButton->Object(), ChartTexts::Get().FullScreen);
    Listen(_state->IsUsingGamepad, [this](bool isUsed) { SetPromptsVisible(isUsed); });
}

void PopupWithPreviewView::Open(std::function<void(int32_t)> regionChosen) {
    _regionChosen = std::move(regionChosen);
    _fullScreenIndicator->SetActive(_settings->IsFullScreen());
    SetActive(true);
    KeepSheetInPlace();
    _vessel->MoveToBack();
    // It may have been closed in the middle of a step.
    SetLocked(false);
    _picture->FadeAlphaTo(1, 0);
    SetPromptsVisible(_state->IsUsingGamepad);
}

void PopupWithPreviewView::Close() { SetActive(false); }

void PopupWithPreviewView::KeepSheetInPlace() const {
    const Vec3F scale = _sheet->Parent()->WorldScale();
    if (scale.X == 0 || scale.Y == 0) return;
    _sheet->Scale = {1 / scale.X, 1 / scale.Y, 1};
    _sheet->SetWorldPosition({});
}

int32_t PopupWithPreviewView::NextRegion(bool forward) const {
    const std::vector<Ref<RegionData>>& regions = _configuration->Regions;
    auto place = static_cast<size_t>(std::ranges::find(regionTour, _region) - regionTour.begin());
    for (size_t tries = 0; tries < regionTour.size(); ++tries) {
        place = (place + (forward ? 1 : regionTour.size() - 1)) % regionTour.size();
        const auto index = static_cast<size_t>(regionTour[place]);
        if (index < regions.size() && regions[index]->IsShown) return regionTour[place];
    }
    return _region;
}

void PopupWithPreviewView::ChooseRegion(int32_t index) {
    const RegionData& region = *_configuration->Regions.at(static_cast<size_t>(index));
    _region = index;
    _regionName->SetText(SpaceWords(region.Title));
    _regionNote->SetText(region.Subtitle);
    if (_regionChosen) _regionChosen(index);
}

void PopupWithPreviewView::StepRegions(bool forward) {
    if (_isLocked) return;
    if (_soundEvents) _soundEvents->PlayFirstAnimationSound();
    StartRoutine(Step(forward));
}

Routine PopupWithPreviewView::Step(bool forward) {
    const float fade = _configuration->PreviewFadeDuration;
    SetLocked(true);
    _picture->FadeAlphaTo(0, fade);
    co_yield Seconds{fade, ClockKind::Real};
    StepRegionsAtOnce(forward);
    co_yield Seconds{_configuration->PreviewHoldDuration, ClockKind::Real};
    _picture->FadeAlphaTo(1, fade);
    SetLocked(false);
}

void PopupWithPreviewView::SetLocked(bool isLocked) {
    _isLocked = isLocked;
    _previousButton->SetInteractable(!isLocked);
    _nextButton->SetInteractable(!isLocked);
}

void PopupWithPreviewView::SetPromptsVisible(bool areVisible) {
    for (const Ref<GameObject>& object : _gamepadOnly) object->SetActive(areVisible);
    for (const Ref<GameObject>& object : _mouseOnly) object->SetActive(!areVisible);
    if (!areVisible) return _keysText->SetText(KeysText());
    const ChartTexts& texts = ChartTexts::Get();
    _previousPrompt->Show(PromptKind::PreviousTab, "");
    _nextPrompt->Show(PromptKind::NextTab, "");
    _prompts->Show(PromptKind::SecondAction, texts.ZoomIn);
    _prompts->Show(PromptKind::OtherSection, texts.ZoomOut);
    _prompts->Show(PromptKind::PortMenu, texts.FullScreen);
    _prompts->Show(PromptKind::Back, texts.Close);
}

std::string PopupWithPreviewView::KeysText() const {
    std::string text = ChartTexts::Get().Keys;
    for (const int32_t action : namedActions)
        text = ReplaceAll(text, "{" + std::to_string(action) + "}", _input->GetActionGlyph(action));
    return text;
}

void PopupWithPreviewView::ToggleFullScreen() {
    _settings->SetFullScreen(!_settings->IsFullScreen());
    _fullScreenIndicator->SetActive(_settings->IsFullScreen());
}

void PopupWithPreviewView::PlaceVessel(Vec2F position, float angle) {
    const float zoom = _view->Zoom();
    _vessel->Position = position;
    _vessel->Angle = angle;
    _vessel->Scale = {zoom, zoom, zoom};
}

LineRenderer& PopupWithPreviewView::CreateLine(bool secondTexture) {
    return World::Get().Instantiate(secondTexture ? _secondLine : _firstLine, _sheet);
}

LineRenderer& PopupWithPreviewView::CreateSegment(Vec2F from, Vec2F to) {
    LineRenderer& line = CreateLine(false);
    line.Points = {from, to};
    return line;
}

std::string PopupWithPreviewView::SpaceWords(std::string_view text) {
    std::string spaced;
    for (const char letter : text) {
        if (letter >= 'A' && letter <= 'Z' && !spaced.empty() && spaced.back() != ' ') spaced += ' ';
        spaced += letter;
    }
    return spaced;
}

}  // namespace vaylorn
