#pragma once

#include "engine/wiring/Service.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"
#include "ui/ship/ISecondaryMenu.h"
#include "world/above/IEventScreen.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IScreenStack.h"
#include "world/hints/ITutorialTriggers.h"

namespace vaylorn {

class ScreenStack final : public Tracked, public IScreenStack, public Wired {
public:
    ScreenStack(IGameState& gameState, IInputDeviceService& input) : _gameState(gameState), _input(input) {}

    void Start() override;
    void Reset() override;

    void Open(ScreenId screen, std::function<void()> onResume, std::function<void()> onSuspend,
              Ref<ScrollView> scrollView) override;
    void Close(ScreenId screen) override;
    void CloseAndResume(ScreenId screen) override;
    void Suspend(ScreenId screen) override;
    void Remove(ScreenId screen) override;

    void SetSelectTarget(ScreenId screen, const Ref<GameObject>& target) override;
    void SelectFocusedTarget() override;
    void GiveBackSelection(const Ref<GameObject>& before) override;
    void Reselect(ScreenId screen) override;

    void ToggleFocus() override;
    void ToggleFocusFrom(bool side) override;
    void OpenMenuIfIdle() override;

    void Register(ScreenId screen, int32_t action, const Tracked& owner, std::function<void()> handler,
                  bool hearsAll) override;
    void Unregister(ScreenId screen, int32_t action, const Tracked& owner) override;
    void RegisterPair(ScreenId screen, int32_t axis, bool positive, const Tracked& owner,
                      std::function<void()> handler) override;
    void StepHorizontal(bool positive) override { Step(ActionId::NavigateHorizontal, positive); }
    void StepTab(bool positive) override { Step(ActionId::Scroll, positive); }

    bool IsOpen(ScreenId screen) const override { return Find(screen) != nullptr; }
    bool IsFocused(ScreenId screen) const override;
    ScreenId GetFocusedScreenId() const override;
    float GetFocusedScrollPosition() const override;
    bool AnyMainOpen() const override { return std::ranges::any_of(_screens, IsMainScreen, &Entry::Id); }
    bool AnySideOpen() const override { return std::ranges::any_of(_screens, IsSideScreen, &Entry::Id); }
    bool AnyFocusedMain() const override { return IsMainScreen(GetFocusedScreenId()); }
    bool AnyFocusedSide() const override { return IsSideScreen(GetFocusedScreenId()); }

    void SetMainBackAction(std::function<void()> action) override { _mainBackAction = std::move(action); }
    void SetMainRepeatAction(std::function<void()> action) override { _mainRepeatAction = std::move(action); }
    void ApplyMainRepeatAction() override;

    void SetPopup(Ref<IPopup> popup) override { _popup = std::move(popup); }
    Ref<IPopup> GetPopup() const override { return _popup; }

private:
    struct Handler {
        Ref<const Tracked> Owner;
        std::function<void()> Run;
    };
    using Handlers = std::map<int32_t, std::vector<Handler>>;
    struct Entry {
        ScreenId Id;
        std::function<void()> OnResume;
        std::function<void()> OnSuspend;
        Ref<ScrollView> Scroller;
        bool HasFocus = false;
        Ref<GameObject> SelectTarget = nullptr;
        Handlers Actions = {};
        Handlers StepsUp = {};
        Handlers StepsDown = {};
    };

    /// Null for a screen that is not open.
    const Entry* Find(ScreenId screen) const;
    Entry* Find(ScreenId screen) { return const_cast<Entry*>(std::as_const(*this).Find(screen)); }
    /// Null when none has the focus.
    const Entry* Focused() const;
    /// Null when the screen is not open.
    Handlers* HandlersOf(ScreenId screen);
    static void RunAll(const Handlers& handlers, int32_t action);
    void HandleAction(int32_t action);
    void Step(int32_t axis, bool positive);
    void GiveFocus(ScreenId screen);
    void SwapFocus();
    void LeaveToOtherGroup();
    void TellTutorials() const { _tutorials->SetScreenStack(*this); }

    IGameState& _gameState;
    IInputDeviceService& _input;
    Service<IInputDeviceManager> _devices{this};
    Service<IEventScreen> _eventScreen{this};
    Service<ISecondaryMenu> _secondaryMenu{this};
    Service<ITutorialTriggers> _tutorials{this};

    /// In the order of opening; one of each group at most.
    std::vector<Entry> _screens;
    Handlers _globalHandlers;
    Subscriptions _subscriptions;
    /// The focused screen wanted a selection while something lay over it.
    bool _isSelectionDue = false;
    Ref<IPopup> _popup;
    std::function<void()> _mainBackAction;
    std::function<void()> _mainRepeatAction;
};

}  // namespace vaylorn
