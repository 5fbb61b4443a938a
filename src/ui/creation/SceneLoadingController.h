#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/ISoundCueService.h"
#include "ui/PresenterBase.h"
#include "ui/creation/ISceneLoadingController.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

class CharacterIntroPresenter;

/// What a lost captain without heirs is asked: two panels with a button each, and a third button.
class ChoiceDialogView final : public UiViewBase {
public:
    FIELDS(UiViewBase, Title, Text, PanelParent, ButtonParent)

    Ref<Label> Title;
    Ref<Label> Text;
    Ref<Transform> PanelParent;
    Ref<Transform> ButtonParent;
};

/// Ends the world of a lost captain. With heirs the next one is introduced; without, the player goes back to
/// the last save of this voyage, or to the title.
class SceneLoadingController final : public PresenterBase, public ISceneLoadingController {
public:
    FIELDS(PresenterBase)

    SceneLoadingController(ICharacterProvider& characters, IMusicDirector& music, ISoundCueService& sounds,
                           IInputDeviceManager& devices, ISessionService& sessions)
        : _characters(characters), _music(music), _sounds(sounds), _devices(devices), _sessions(sessions) {}

    void BeginCreationFlow() override;
    void StepDown() override;
    /// On to the heir; the alternative is for a captain who steps down and loses nothing.
    void Finish(bool alternative);

private:
    void BuildDialog();
    LabelButtonItemView& AddButton(Transform& parent, const std::string& label, float fade,
                                   void (SceneLoadingController::*then)());
    void CloseDialog();
    void SetLocked(bool isLocked);

    void StartGame();
    void EnterLoadedGame();
    void UnloadAndStartGame();
    void LoadThirdScene();
    void OfferTitleOnly();

    ICharacterProvider& _characters;
    IMusicDirector& _music;
    ISoundCueService& _sounds;
    IInputDeviceManager& _devices;
    ISessionService& _sessions;
    Service<CharacterIntroPresenter> _intro{this};

    Ref<ChoiceDialogView> _dialog;
    Ref<LabelButtonItemView> _first, _second, _leave;
    bool _hasChosen = false;
};

/// Ends the world as leaving it for the title does, and stands the game still before an empty sea.
void EnterCreationScene(IGameState& state, IMainUiView& mainView, ISoundCueService& sounds);

}  // namespace vaylorn
