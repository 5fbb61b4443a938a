#include "ui/menus/title/TitleMenuView.h"

#include "engine/input/Gamepads.h"
#include "engine/input/Keyboard.h"
#include "engine/platform/Application.h"
#include "engine/platform/Files.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/UiSelection.h"
#include "game/store/PlatformSdkManager.h"
#include "narrative/text/Sentence.h"
#include "ui/TransitionDurations.h"
#include "ui/menus/title/TitleTexts.h"

namespace vaylorn {

namespace {

/// More than the content lists take, in bytes.
constexpr size_t roomForContent = 1 << 20;
// In seconds.
constexpr float beforeInterlude = 0.35f;
constexpr float interludeTime = 7;
constexpr int32_t usualTitleSound = 0, dimmedTitleSound = 1;

bool WantsToSkip() {
    const InterfaceInput& input = EventSystem::Get().Input();
    return Keyboard::WentDown(Key::Space) || input.Submit || input.Cancel || input.Buttons[0].WentDown;
}

}  // namespace

void TitleMenuView::Start() {
    // A road that was broken off may have left any of its flags.
    _state->Reset();
    _state->IsSceneTransitionActive.Set(false);
    _state->IsScreenOpen.Set(false);
    _state->Pause();
    Time::SetScale(1);
    _state->IsTitleActive = true;
    _state->IsPlatformClientReady = _mainView->PlatformClient() && PlatformSdkManager::Initialized();
    _title->SetActive(false);
    if (_intro && !_state->HasShownTitleIntro) {
        StartRoutine(PlayIntro());
    } else {
        _mainView->FadeIn(TransitionDurations::Medium, {});
        ShowTitle();
    }
}

Routine TitleMenuView::PlayIntro() {
    _intro->Object().SetActive(true);
    co_yield NextFrame();
    while (_intro->CurrentState() == "Playing" && !WantsToSkip()) co_yield NextFrame();
    FadeToTitle();
}

Routine TitleMenuView::RunTimeline() {
    if (_timeline) _timeline->Play();
    while (_timeline && _timeline->IsPlaying() && !WantsToSkip()) co_yield NextFrame();
    if (_timeline) _timeline->Stop();
    FadeToTitle();
}

Routine TitleMenuView::RunInterlude() {
    co_yield Seconds{beforeInterlude};
    _mainView->FadeOutAndIn(TransitionDurations::Long, [view = Ref(*this)] {
        if (view) view->ShowInterlude();
    });
    co_yield Seconds{interludeTime};
    FadeToTitle();
}

void TitleMenuView::FadeToTitle() {
    _mainView->FadeOutAndIn(TransitionDurations::Medium, [view = Ref(*this)] {
        if (view) view->ShowTitle();
    });
}

void TitleMenuView::ShowIntro() {
    if (_intro) _intro->Object().SetActive(true);
    _title->SetActive(false);
}

void TitleMenuView::ShowInterlude() {
    if (_interlude) _interlude->SetActive(true);
}

void TitleMenuView::ShowTitle() {
    if (_intro) _intro->Object().SetActive(false);
    if (_interlude) _interlude->SetActive(false);
    _title->SetActive(true);
    AssignPreferredGamepad();
    _presenter->Initialize(*this);
    _state->HasShownTitleIntro = true;
    _settings->CheckStoredVersion(Application::Version(), [this](bool keepsKeyMaps) {
        if (!keepsKeyMaps) _devices->ResetControllerMaps(false);
    });
}

void TitleMenuView::AssignPreferredGamepad() {
    const std::string preferred = _settings->PreferredControllerId();
    if (!preferred.empty() && !Gamepads::AssignModel(preferred)) _settings->SetPreferredControllerId("");
}

void TitleMenuView::PlaySound() {
    if (_song) _music->PlayTrack(_song, true);
    _sounds->TransitionToSnapshot(usualTitleSound);
}

void TitleMenuView::FadeSound() {
    _music->FadeOutMusic(musicFade);
    _sounds->TransitionToSnapshot(dimmedTitleSound);
    _music->StopLevelMusic();
}

void TitleMenuView::Update() {
    Time::SetScale(1);
    if (_state->HasShownTitleIntro && _state->IsUsingGamepad && _state->IsTitleActive &&
        !UiSelection::GetSelected()) {
        _presenter->SelectDefaultEntry();
    }
}

void TitleMenuView::RunWhenContentLoaded(std::function<void()> action) {
    if (_content->AreAllComplete()) return action();
    StartRoutine(LoadContent(std::move(action)));
}

Routine TitleMenuView::LoadContent(std::function<void()> action) {
    if (!_content->GetFailedNames().empty()) {
        _content->ProvisionAll();
        _content->ForgetFailed();
        _content->StartAll();
    }
    co_yield Until{[this] { return _content->AreAllComplete() || !_content->GetFailedNames().empty(); }};
    if (_content->AreAllComplete()) {
        action();
    } else {
        _presenter->ShowProblem(DescribeProblem());
    }
}

std::string TitleMenuView::DescribeProblem() const {
    const TitleTexts& texts = TitleTexts::Get();
    // Content lies in the player's folder, too.
    const std::string folder = _content->GetFolder();
    const std::string reason = WhyUnwritable(folder, roomForContent);
    if (!reason.empty()) return Sentence(texts.FolderProblem, {folder, reason});
    return Sentence(texts.ContentProblem, {folder}) + "\n\n" + Join(_content->GetFailedNames(), ", ");
}

}  // namespace vaylorn
