#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/Timeline.h"
#include "engine/objects/GameObject.h"
#include "game/IContentService.h"
#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/ISoundCueService.h"
#include "state/GameStateModel.h"
#include "ui/menus/title/TitleMenuPresenter.h"

namespace vaylorn {

/// The scene of the title: plays the intro once in each run of the program, and then shows the menu.
class TitleMenuView final : public Component {
public:
    FIELDS(Component, _intro, _timeline, _interlude, _title, _menu, _song)
    CALLS(Component, ShowIntro, ShowInterlude, ShowTitle, PlayTimeline, PlayInterlude)

    // For events of the scene, which may lead up to the menu in ways of their own.

    void ShowIntro();
    void ShowInterlude();
    void ShowTitle();
    /// The timeline and then the menu.
    void PlayTimeline() { StartRoutine(RunTimeline()); }
    /// The interlude for a while, and then the menu.
    void PlayInterlude() { StartRoutine(RunInterlude()); }

    /// At once when the content is there. Content that failed to load gets a second try; when that fails too,
    /// the player is told and the action never runs.
    void RunWhenContentLoaded(std::function<void()> action);
    /// The stories of this version could not be copied, and those of an earlier one are there.
    bool HasOldContent() const { return !_content->GetOutdatedNames().empty(); }
    /// What lies behind the menu.
    void SetMenuShown(bool isShown) { _menu->SetActive(isShown); }

    /// The song, unless it plays already: also when no voyage came of a start.
    void PlaySound();
    /// A voyage begins: the song ends with the picture, and no music of the last voyage is left over.
    void FadeSound();

    void Start() override;
    void Update() override;
    void OnDestroy() override { _music->FadeOutMusic(musicFade); }

private:
    static constexpr float musicFade = 2;

    Routine PlayIntro();
    Routine RunTimeline();
    Routine RunInterlude();
    void FadeToTitle();
    Routine LoadContent(std::function<void()> action);
    std::string DescribeProblem() const;
    void AssignPreferredGamepad();

    /// Plays while its state "Playing" lasts; may be missing.
    Ref<Animator> _intro;
    // May be missing, too.
    Ref<Timeline> _timeline;
    Ref<GameObject> _interlude;
    Ref<GameObject> _title;
    Ref<GameObject> _menu;
    Ref<AudioClip> _song;

    Service<TitleMenuPresenter> _presenter{this};
    Service<IContentService> _content{this};
    Service<GameStateModel> _state{this};
    Service<IGameSettings> _settings{this};
    Service<IInputDeviceManager> _devices{this};
    Service<IMainUiView> _mainView{this};
    Service<IMusicDirector> _music{this};
    Service<ISoundCueService> _sounds{this};
};

}  // namespace vaylorn
