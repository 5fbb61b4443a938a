#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/ISoundCueService.h"
#include "state/IGameSettings.h"
#include "ui/PresenterBase.h"
#include "ui/UiUtility.h"
#include "ui/UiViewBase.h"
#include "ui/menus/options/IOptionsScreen.h"
#include "world/above/IInputDeviceManager.h"
#include "world/hints/ITutorialTriggers.h"

namespace vaylorn {

class LinkedOptionCyclerView;
class PromptedTextPanelView;

/// All options: a menu, and a page each for sound, display, controls and play. What is changed there holds at
/// once, but for most of the display, which waits for its button.
class GraphicsOptionsPresenter final : public PresenterBase, public IOptionsScreen {
public:
    GraphicsOptionsPresenter(IInputDeviceManager& devices, IGameSettings& settings, IMusicDirector& music,
                             ISoundCueService& sounds, ICharacterProvider& characters,
                             ITutorialTriggers& tutorials)
        : _devices(devices),
          _settings(settings),
          _music(music),
          _sounds(sounds),
          _characters(characters),
          _tutorials(tutorials) {}

    void Open(std::function<void()> onClosed) override;
    /// With an open page too.
    void Close();

private:
    using Rows = std::vector<Selectables>;

    void OpenAudioPage();
    void OpenControlsPage();
    void OpenGameplayPage();
    PromptedTextPanelView& OpenPage(const std::string& title);
    void HideMenu();
    /// Adds the way back, which the gamepad has a button for, and leads the selection through the rows.
    void Finish(PromptedTextPanelView& panel, Rows rows, void (GraphicsOptionsPresenter::*back)());
    void ClosePage();
    void ToggleHints();
    void ResetHints();
    void ShowHintLabel();

    // GraphicsOptionsPage.cpp
    void OpenGraphicsPage();
    LinkedOptionCyclerView& AddSelector(PromptedTextPanelView& page, Rows& rows, const std::string& label,
                                        std::vector<std::string> choices, int32_t index,
                                        std::function<void(int32_t)> changed = {});
    /// Those of the display, and the present one.
    void ShowResolutions();
    void Apply();
    void ResetToDefaults();
    void SetLargeText(bool isOn);
    /// Moving layers make some people sick.
    void SetMovingDepths(bool isOn);

    IInputDeviceManager& _devices;
    IGameSettings& _settings;
    IMusicDirector& _music;
    ISoundCueService& _sounds;
    ICharacterProvider& _characters;
    ITutorialTriggers& _tutorials;

    std::function<void()> _onClosed;
    Subscription _cancel;
    Ref<PromptedTextPanelView> _menu;
    /// Of the page: the selection comes back to it.
    Ref<GameObject> _opener;
    Ref<UiViewBase> _page;
    Ref<Button> _hints;

    std::vector<Resolution> _resolutions;
    int32_t _presentResolution = 0;
    Ref<LinkedOptionCyclerView> _resolution;
    Ref<LinkedOptionCyclerView> _fullScreen;
    Ref<LinkedOptionCyclerView> _largeText;
    Ref<LinkedOptionCyclerView> _movingDepths;
    Ref<LinkedOptionCyclerView> _textures;
    Ref<LinkedOptionCyclerView> _verticalSync;
};

}  // namespace vaylorn
