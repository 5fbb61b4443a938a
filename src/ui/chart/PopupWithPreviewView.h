#pragma once

#include "engine/render/LineRenderer.h"
#include "engine/ui/controls/Button.h"
#include "presentation/audio/GameSoundEvents.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameSettings.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"
#include "ui/chart/ChartView.h"

namespace vaylorn {

/// The chart screen: the picture of the chart, and around it the controls that zoom and that step through the
/// regions. The chart itself lies below it too, on a layer that only the chart's camera sees.
class PopupWithPreviewView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _sheet, _vessel, _view, _firstLine, _secondLine, _picture, _zoomInButton,
           _zoomOutButton, _previousPrompt, _nextPrompt, _prompts, _gamepadOnly, _mouseOnly, _keysText,
           _regionName, _regionNote, _fullScreenIndicator, _fullScreenButton, _closeButton, _previousButton,
           _nextButton, _tooltipRoot, _soundEvents)

    /// `regionChosen` gets the index of each region that is chosen.
    void Open(std::function<void(int32_t)> regionChosen);
    /// It stays, for the next time.
    void Close() override;
    /// For good.
    void Release() { DestroySelf(); }

    /// To the next region that is shown, while the picture fades out and in.
    void StepRegions(bool forward);
    /// The same at once.
    void StepRegionsAtOnce(bool forward) { ChooseRegion(NextRegion(forward)); }
    void ChooseRegion(int32_t index);
    void SetLocked(bool isLocked);
    void SetPromptsVisible(bool areVisible);
    void ToggleFullScreen();

    /// The sign of the vessel.
    void PlaceVessel(Vec2F position, float angle);
    Vec2F VesselPosition() const { return _vessel->Position.XY(); }

    /// Without points yet. The second kind is the graduated border.
    LineRenderer& CreateLine(bool secondTexture);
    LineRenderer& CreateSegment(Vec2F from, Vec2F to);

    /// Below it a unit is a unit of the chart.
    Transform& ChartRoot() const { return *_sheet; }
    Transform& TooltipRoot() const { return *_tooltipRoot; }
    ChartView& View() const { return *_view; }
    Button& CloseButton() const { return *_closeButton; }

    /// "TheHomeWaters" becomes "The Home Waters".
    static std::string SpaceWords(std::string_view text);

    void Start() override;
    void Update() override { KeepSheetInPlace(); }

private:
    /// Whatever the interface is scaled to.
    void KeepSheetInPlace() const;
    int32_t NextRegion(bool forward) const;
    Routine Step(bool forward);
    std::string KeysText() const;

    Ref<Transform> _sheet;
    Ref<Transform> _vessel;
    Ref<ChartView> _view;
    // What lines are copied from.
    Ref<LineRenderer> _firstLine;
    Ref<LineRenderer> _secondLine;
    Ref<Graphic> _picture;
    Ref<Button> _zoomInButton;
    Ref<Button> _zoomOutButton;
    Ref<ButtonPromptBar> _previousPrompt;
    Ref<ButtonPromptBar> _nextPrompt;
    Ref<ButtonPromptBar> _prompts;
    std::vector<Ref<GameObject>> _gamepadOnly;
    std::vector<Ref<GameObject>> _mouseOnly;
    Ref<Label> _keysText;
    Ref<Label> _regionName;
    Ref<Label> _regionNote;
    Ref<GameObject> _fullScreenIndicator;
    Ref<Button> _fullScreenButton;
    Ref<Button> _closeButton;
    Ref<Button> _previousButton;
    Ref<Button> _nextButton;
    Ref<Transform> _tooltipRoot;
    Ref<SoundTriggerSmall> _soundEvents;

    Service<IGameState> _state{this};
    Service<IGameSettings> _settings{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IInputDeviceService> _input{this};
    std::function<void(int32_t)> _regionChosen;
    int32_t _region = 0;
    bool _isLocked = false;
};

}  // namespace vaylorn
