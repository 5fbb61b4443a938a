#pragma once

#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/ISoundCueService.h"
#include "ui/PresenterBase.h"
#include "ui/creation/StringIdView.h"
#include "world/above/IInputDeviceManager.h"
#include "world/captain/SuccessorBuilder.h"
#include "world/vessel/fittings/IVesselStatSource.h"

namespace vaylorn {

class ThreeChoiceDialogView;
class TitleMenuPresenter;

/// Something that happens at its time in the intro: a line comes in, or the list moves down to it.
struct IntroFadeStep {
    float Delay = 0;
    float Duration = 0;
    // One of the two.
    Ref<CanvasGroup> Target = {};
    Ref<GamepadScrollController> Scroller = {};

    float Elapsed = 0;
    bool Started = false;
    bool Done = false;

    void Tick(float delta);
    void Finish();
};

/// Tells the heir, line by line, what is left of the captain before; what it tells is handed over as it is
/// told. Then the heir is made.
class CharacterIntroPresenter final : public PresenterBase {
public:
    FIELDS(PresenterBase)

    CharacterIntroPresenter(ICharacterProvider& characters, SuccessorBuilder& builder, IKnownQualities& known,
                            IMusicDirector& music, ISoundCueService& sounds, IVesselStatSource& ships,
                            IInputDeviceManager& devices)
        : _characters(characters),
          _builder(builder),
          _known(known),
          _music(music),
          _sounds(sounds),
          _ships(ships),
          _devices(devices) {}

    /// Ends the world first. The variant is for a captain who steps down: nothing is lost.
    void BeginIntro(bool variant);
    void ShowIntro(bool variant);
    /// The first time it shows all at once, the next time it goes on.
    void OnContinue();
    bool CanContinue() const;

private:
    void CreateViews(bool variant);
    void AddShip(CharacterEquipmentModel& predecessor, bool variant);
    void AddLines(CharacterEquipmentModel& predecessor, bool variant);
    /// The list moves down to it.
    void AddCaption(const std::string& text, float delay, bool isHeading);
    void AddEntries(const ICharacterProvider::ViewModels& entries, float delay);
    void AddFade(GameObject& object, float delay);
    Routine RunSteps();
    void ShowAll();

    void OpenCharacterEditor();
    void SelectContinueButton();
    void FinishIntro();

    ICharacterProvider& _characters;
    SuccessorBuilder& _builder;
    IKnownQualities& _known;
    IMusicDirector& _music;
    ISoundCueService& _sounds;
    IVesselStatSource& _ships;
    IInputDeviceManager& _devices;
    Service<TitleMenuPresenter> _title{this};

    Ref<StringIdView> _view;
    Ref<ThreeChoiceDialogView> _editor;
    /// Empty once all is shown.
    std::vector<IntroFadeStep> _steps;
    RoutineHandle _running;
    bool _isLeaving = false;
};

}  // namespace vaylorn
