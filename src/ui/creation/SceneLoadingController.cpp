#include "ui/creation/SceneLoadingController.h"

#include "engine/ui/events/EventSystem.h"
#include "game/SceneFlow.h"
#include "ui/CreateView.h"
#include "ui/TransitionDurations.h"
#include "ui/UiUtility.h"
#include "ui/creation/CharacterIntroPresenter.h"
#include "ui/creation/CreationTexts.h"
#include "ui/creation/LabelledIconView.h"
#include "ui/menus/title/TitleTexts.h"
#include "ui/widgets/CompanionView.h"

namespace vaylorn {

namespace {

constexpr int32_t dimmedSnapshot = 1;

}  // namespace

void EnterCreationScene(IGameState& state, IMainUiView& mainView, ISoundCueService& sounds) {
    sounds.FadeOutMusic(TransitionDurations::Long);
    sounds.TransitionToSnapshot(dimmedSnapshot);
    mainView.ClosePanel(IMainUiView::MainSlot);
    mainView.ClosePanel(IMainUiView::RightSlot);
    LeaveWorld(state);
    EnterScene(SceneNames::Creation);
    state.Pause();
}

void SceneLoadingController::SetLocked(bool isLocked) {
    GameState().IsSceneInputLocked = GameState().IsSceneExitPending = GameState().IsBackHeld = isLocked;
}

void SceneLoadingController::BeginCreationFlow() {
    SetLocked(true);
    if (_characters.Current()->SummaryFlag) return Finish(false);
    EnterCreationScene(GameState(), MainView(), _sounds);
    BuildDialog();
}

void SceneLoadingController::StepDown() {
    SetLocked(true);
    EnterCreationScene(GameState(), MainView(), _sounds);
    Finish(true);
}

void SceneLoadingController::Finish(bool alternative) {
    CloseDialog();
    // The other two are held until the heir is made.
    GameState().IsSceneExitPending = false;
    alternative ? _intro->ShowIntro(true) : _intro->BeginIntro(false);
}

void SceneLoadingController::BuildDialog() {
    if (const MusicTrack& track = _music.Current().Track; !track.IsEmpty())
        _music.PlayTrack(track.Clip, true);
    const LossTexts& texts = CreationTexts::Get().Loss;
    _hasChosen = false;
    _dialog = CreateView<ChoiceDialogView>(MainView().FrontEndRoot());
    _dialog->Title->SetText(texts.Title);
    _dialog->Text->SetText(texts.Text);
    const auto addPanel = [this](const LossChoiceTexts& choice, auto then) -> LabelButtonItemView& {
        LabelledIconView& panel = World::Get().Instantiate(
            Assets::Load<LabelledIconView>("prefabs/ui/LossChoice"), *_dialog->PanelParent);
        panel.Setup(choice.Text, true, choice.Picture);
        return AddButton(panel.ButtonParent(), choice.Button, TransitionDurations::Long, then);
    };
    _first = addPanel(texts.First, &SceneLoadingController::StartGame);
    _second = addPanel(texts.Second, &SceneLoadingController::UnloadAndStartGame);
    // Both lead to sea, where the music of the place is waiting.
    for (const Ref<LabelButtonItemView>& panel : {_first, _second}) {
        panel->Clicks().Subscribe(*panel, [this] {
            _music.FadeOutMusic(TransitionDurations::Long);
            _music.StopLevelMusic();
        });
    }
    _leave = AddButton(*_dialog->ButtonParent, texts.Leave, TransitionDurations::Medium,
                       &SceneLoadingController::LoadThirdScene);
    CreateView<CompanionView>(_dialog->GetTransform())
        .Setup({{PromptKind::Choose, CreationTexts::Get().Wizard.Choose}});

    UiUtility::SetExplicitNavigation(_first->Button(), nullptr, _second->Button(), nullptr, _leave->Button());
    UiUtility::SetExplicitNavigation(_second->Button(), _first->Button(), nullptr, nullptr, _leave->Button());
    UiUtility::SetExplicitNavigation(_leave->Button(), nullptr, nullptr, _first->Button(), nullptr);
    EventSystem::Get().SetNavigation(true);
    _devices.SelectAndRemember(_first->Object());
    _devices.Reselect();
    _devices.BackAction = nullptr;
}

LabelButtonItemView& SceneLoadingController::AddButton(Transform& parent, const std::string& label,
                                                       float fade, void (SceneLoadingController::*then)()) {
    LabelButtonItemView& button = CreateView<LabelButtonItemView>(parent);
    button.SetLabel(label);
    button.Clicks().Subscribe(button, [this, fade, then] {
        if (std::exchange(_hasChosen, true)) return;
        EventSystem::Get().SetNavigation(false);
        MainView().FadeOut(fade, [this, then] { (this->*then)(); });
    });
    return button;
}

void SceneLoadingController::CloseDialog() {
    if (_dialog) _dialog->Close();
    EventSystem::Get().SetNavigation(true);
}

void SceneLoadingController::StartGame() {
    // This voyage, which need not be the one that was saved last.
    const std::string key = _characters.Current()->SessionKey;
    bool isLoaded = false;
    Guarded("the last save", [&] { isLoaded = _characters.LoadSession(key, false); });
    if (!isLoaded) return OfferTitleOnly();
    if (!_sessions.HasFallenBack(key)) return EnterLoadedGame();
    CloseDialog();
    MainView().FadeIn(TransitionDurations::Short, {});
    Dialogs().ShowMessage("", TitleTexts::Get().OlderSave, [this] {
        MainView().FadeOut(TransitionDurations::Medium, [this] { EnterLoadedGame(); });
    });
}

void SceneLoadingController::EnterLoadedGame() {
    GameState().IsScreenOpen.Set(false);
    CloseDialog();
    SetLocked(false);
    GameState().Pause();
    GameState().IsStartingFromTitle = true;
    _characters.Current()->NewCharacter = false;
    EnterScene(SceneNames::Game);
}

void SceneLoadingController::UnloadAndStartGame() {
    LeaveWorld(GameState());
    StartGame();
}

void SceneLoadingController::OfferTitleOnly() {
    _hasChosen = false;
    _dialog->Text->SetText(CreationTexts::Get().Loss.NoSave);
    _first->SetInteractable(false);
    _second->SetInteractable(false);
    UiUtility::SetExplicitNavigation(_leave->Button(), nullptr, nullptr, nullptr, nullptr);
    EventSystem::Get().SetNavigation(true);
    _devices.SelectAndRemember(_leave->Object());
    _devices.Reselect();
    MainView().FadeIn(TransitionDurations::Medium, {});
}

void SceneLoadingController::LoadThirdScene() {
    CloseDialog();
    GameState().IsSceneTransitionActive.SetAndNotify(true);
    EnterScene(SceneNames::Title);
    SetLocked(false);
}

}  // namespace vaylorn
