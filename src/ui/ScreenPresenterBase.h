#pragma once

#include "ui/ButtonPromptBar.h"
#include "ui/PresenterBase.h"
#include "ui/ShowHideBehaviour.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IScreenPresenter.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// Base of the screens that stand in the panels of the main view and on the stack of screens. It opens and
/// closes them, and brings selection, prompts and the back action in line with focus and gamepad. What is
/// left to each screen is to build its view and to name its prompts:
///
///     ScreenPresenterBase::Parts JournalPresenter::Build(Transform& parent) {
///         JournalView& view = CreateView<JournalView>(parent);
///         …
///         return {.View = view, .List = view.List, .FirstSelection = first};
///     }
class ScreenPresenterBase : public PresenterBase, public IScreenPresenter {
public:
    FIELDS(PresenterBase)

    bool IsOpen() const override { return _isOpen; }
    int32_t Id() const override;
    const std::string& Label() const override { return _label; }
    void Open() override;
    void OpenOrClose() override;
    void GiveUpFocus() override;
    void AttachSwitcher(PanelModeSwitcher& switcher) override { _switcher = &switcher; }
    void Dismiss() override { Close(); }
    void Close() override;
    void CloseQuietly() override;
    void RefreshIfOpen() override;

    bool IsInputUnblocked() const override;
    /// Only the screen with the focus.
    bool CanNavigate() const override;

protected:
    struct Parts {
        Ref<ShowHideBehaviour> View;
        /// What the gamepad may use while the screen has the focus.
        Ref<CanvasGroup> Controls = nullptr;
        Ref<ScrollView> List = nullptr;
        Ref<GameObject> FirstSelection = nullptr;
        /// Those of the main view when the screen has none of its own.
        Ref<ButtonPromptBar> Prompts = nullptr;
    };

    ScreenPresenterBase(ScreenId screen, std::string label) : _screen(screen), _label(std::move(label)) {}

    /// When it throws, nothing has changed, and nothing of the view is left.
    virtual Parts Build(Transform& parent) = 0;
    /// With the gamepad, on a bar without prompts.
    virtual void ShowPrompts(ButtonPromptBar& prompts) = 0;
    /// Each time the screen comes onto the stack, which has forgotten its handlers.
    virtual void RegisterActions() {}
    virtual void OnFocusChanged(bool) {}
    virtual void OnBack();
    /// After its view was closed.
    virtual void OnClosed() {}

    ScreenId OwnScreen() const { return _screen; }
    IScreenStack& Screens() const { return *_screens; }
    IInputDeviceManager& Devices() const { return *_devices; }
    bool HasFocus() const { return _screens->IsFocused(_screen); }
    /// After something that they tell of changed.
    void RefreshPrompts();
    /// While something lies over the screen that has the gamepad.
    void SuppressPrompts(bool isSuppressed);
    /// Whether there is anything to select.
    bool HasChoices() const { return bool(_parts.FirstSelection); }
    /// What is selected when the screen gets the focus; at once when it has it.
    void SetFirstSelection(const Ref<GameObject>& object);

private:
    int32_t Slot() const { return IsSideScreen(_screen) ? IMainUiView::RightSlot : IMainUiView::MainSlot; }
    void BuildView();
    Parts BuildOrNothing(Transform& parent);
    void TakeFocus();
    void GainFocus();
    void LoseFocus();
    /// Follows focus and gamepad.
    void RefreshControls();

    const ScreenId _screen;
    const std::string _label;
    Service<IScreenStack> _screens{this};
    Service<IInputDeviceManager> _devices{this};
    PanelModeSwitcher* _switcher = nullptr;
    Parts _parts;
    bool _isOpen = false;
    bool _arePromptsSuppressed = false;
    Subscription _gamepad;
    Subscriptions _ends;
};

}  // namespace vaylorn
