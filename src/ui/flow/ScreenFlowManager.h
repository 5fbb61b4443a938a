#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/animation/Animator.h"
#include "presentation/input/IInputDeviceService.h"
#include "rules/session/ISessionService.h"
#include "state/IGameSettings.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/ShowHideBehaviour.h"
#include "ui/flow/Backdrop.h"
#include "ui/flow/SavingSign.h"
#include "ui/flow/ScreenFader.h"
#include "world/above/IMainUiView.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// The root of the interface; see `IMainUiView`. It has a scene of its own, so that it outlives all others.
class ScreenFlowManager final : public Component, public IMainUiView, public ISavingIndicator {
public:
    FIELDS(Component, _mainPanel, _tabContainer, _hudRoot, _hudElement, _quickMenuRoot, _quickMenuPanelRoot,
           _quickMenuFront, _chartRoot, _detailRoot, _screenRoot, _hintsRoot, _noticesRoot, _frontEndRoot,
           _menuRoot, _listDetailRoot, _popupRoot, _tooltipRoot, _reportRoot, _promptBar, _previousButton,
           _nextButton, _previousPrompt, _nextPrompt, _closeButton, _titleLabel, _mouseOnly, _gamepadOnly,
           _panels, _mainBackdrop, _rightBackdrop, _fader, _savingSign, _selectionSounds)
    CALLS(Component, PlaySelectionSound)

    RectTransform& MainPanel() override;
    Transform& TabContainer() const override { return *_tabContainer; }
    Transform& HudRoot() const override { return *_hudRoot; }
    Transform& HudElement() const override { return _hudElement->GetTransform(); }
    Transform& QuickMenuRoot() const override { return *_quickMenuRoot; }
    Transform& QuickMenuPanelRoot() const override { return *_quickMenuPanelRoot; }
    Transform& QuickMenuFront() const override { return *_quickMenuFront; }
    Transform& ChartRoot() const override { return *_chartRoot; }
    Transform& DetailRoot() const override { return *_detailRoot; }
    Transform& ScreenRoot() const override { return *_screenRoot; }
    Transform& HintsRoot() const override { return *_hintsRoot; }
    Transform& NoticesRoot() const override { return *_noticesRoot; }
    Transform& FrontEndRoot() const override { return *_frontEndRoot; }
    Transform& MenuRoot() const override { return *_menuRoot; }
    Transform& ListDetailRoot() const override { return *_listDetailRoot; }
    Transform& PopupRoot() const override { return *_popupRoot; }
    Transform& TooltipRoot() const override { return *_tooltipRoot; }
    Transform& ReportRoot() const override { return *_reportRoot; }

    ButtonPromptBar& PromptBar() const override { return *_promptBar; }
    Button& StepButton(bool forwards) const override { return forwards ? *_nextButton : *_previousButton; }
    Button& CloseButton() const override { return *_closeButton; }
    Label& TitleLabel() const override { return *_titleLabel; }
    void ShowHeaderPrompts() override;
    void HideHeaderPrompts() override;

    void SetMainPanelOpen(bool isOpen) override;
    void SetRightPanelOpen(bool isOpen) override;
    void OpenPanel(ShowHideBehaviour& view, int32_t slot) override;
    void ClosePanel(int32_t slot, bool keepOpen) override;
    bool NoPanelOpen() const override { return !_views[MainSlot] && !_views[RightSlot]; }
    std::function<void()> GetBackAction(std::function<void()> fallback) const override;

    void SetBackground(const Ref<Sprite>& picture) override;
    void SetBackgrounds(const Ref<Sprite>& picture, const Ref<Sprite>& rightPicture) override;

    void FadeOutAndIn(float seconds, std::function<void()> covered) override {
        _fader->FadeOutAndIn(seconds, std::move(covered));
    }
    void FadeOut(float seconds, std::function<void()> covered) override {
        _fader->FadeOut(seconds, std::move(covered));
    }
    void FadeIn(float seconds, std::function<void()> cleared) override {
        _fader->FadeIn(seconds, std::move(cleared));
    }

    void BeginSaving() override { _savingSign->BeginSaving(); }
    void EndSaving() override { _savingSign->EndSaving(); }

    void ApplyAspectModes() override;
    void AttachSidePanel(const Ref<CanvasGroup>& panel) override { _sidePanel = panel; }
    Ref<CanvasGroup> SidePanel() const override { return _sidePanel; }
    void SetPlatformClient(PlatformSdkManager& client) override;
    Ref<PlatformSdkManager> PlatformClient() const override;

    void PlayRandomClip();
    /// Unless the selection is where it was.
    void PlaySelectionSound();

    // What the backgrounds' animations call; see `ScreenFlowForwarder`.

    void ShowNextMainBackdrop() { _mainBackdrop->BringNext(); }
    void ShowNextRightBackdrop() { _rightBackdrop->BringNext(); }
    void NoteRightBackdrop() { _isRightBackdropShown = true; }

    void OnEnable() override;
    void Start() override;
    void Update() override;
    void OnDisable() override { _subscriptions.Dispose(); }

private:
    void MoveToOwnScene();
    void ShowStepPrompts();
    void ShowPanels();
    void HideRightBackdrop();
    void RefreshHeader();
    void SetHeaderPromptsVisible(bool isVisible);
    void RefreshHudVisibility();
    void RefreshHeaderPromptAlpha();
    /// While the stick is held at the end of a list, the selection goes on beyond it.
    void OnScrollAxis(float value);
    bool IsAtListEnd(float value) const;
    void MoveSelection(bool upwards);

    // Places for views; see the interface.
    Ref<RectTransform> _mainPanel;
    Ref<Transform> _tabContainer;
    Ref<Transform> _hudRoot;
    Ref<CanvasGroup> _hudElement;
    Ref<Transform> _quickMenuRoot;
    Ref<Transform> _quickMenuPanelRoot;
    Ref<Transform> _quickMenuFront;
    Ref<Transform> _chartRoot;
    Ref<Transform> _detailRoot;
    Ref<Transform> _screenRoot;
    Ref<Transform> _hintsRoot;
    Ref<Transform> _noticesRoot;
    Ref<Transform> _frontEndRoot;
    Ref<Transform> _menuRoot;
    Ref<Transform> _listDetailRoot;
    Ref<Transform> _popupRoot;
    Ref<Transform> _tooltipRoot;
    Ref<Transform> _reportRoot;

    // The header of the side screens.
    Ref<ButtonPromptBar> _promptBar;
    Ref<Button> _previousButton;
    Ref<Button> _nextButton;
    Ref<ButtonPromptBar> _previousPrompt;
    Ref<ButtonPromptBar> _nextPrompt;
    Ref<Button> _closeButton;
    Ref<Label> _titleLabel;
    Ref<GameObject> _mouseOnly;
    Ref<GameObject> _gamepadOnly;

    /// Opens and closes the two panels.
    Ref<Animator> _panels;
    Ref<Backdrop> _mainBackdrop;
    Ref<Backdrop> _rightBackdrop;
    Ref<ScreenFader> _fader;
    Ref<SavingSign> _savingSign;
    std::vector<Ref<AudioClip>> _selectionSounds;
    /// In the frame before: a selection that the player moves is heard.
    Ref<GameObject> _lastSelected;

    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Service<IGameSettings> _settings{this};
    Service<IScreenStack> _screens{this};
    Service<IInputDeviceService> _input{this};
    Service<ISoundCueService> _sounds{this};
    Subscriptions _subscriptions;

    /// By slot.
    std::array<Ref<ShowHideBehaviour>, 2> _views;
    std::array<bool, 2> _isOpen{};
    std::array<bool, 2> _wasOpen{};
    bool _isRightBackdropShown = false;
    bool _hasHeaderPrompts = false;
    /// In real time; absent while the stick is at rest.
    std::optional<double> _nextRepeat;
    Ref<CanvasGroup> _sidePanel;
    Ref<PlatformSdkManager> _platformClient;
};

}  // namespace vaylorn
