#pragma once

#include "engine/animation/Animator.h"
#include "presentation/input/IInputDeviceService.h"
#include "ui/port/TabToggleHeader.h"
#include "ui/port/menu/LocationMenuEntryView.h"
#include "ui/port/menu/PopupAutoClose.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// The menu of a location: a drawer with two sections, and its handle at the edge of the main panel. The
/// pointer opens it by resting on the handle. For a captain who has never used it, the handle glows.
class ModalPopupView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _handle, _drawer, _title, _firstButton, _firstSection, _secondButton, _secondSection,
           _tabs, _firstTab, _secondTab, _key, _caption, _prompts, _attention, _attentionColour, _autoClose)

    /// Closed, with the first section to be shown. Entries stay.
    void Setup(bool wantsAttention, std::function<void()> onAttentionEnd);
    void SetTitle(const std::string& title) { _title->SetText(title); }
    /// The action runs only while the main panel is open.
    LocationMenuEntryView& AddEntry(LocationMenuEntryKind kind, const std::string& text,
                                    std::function<void()> chosen, bool isFirstSection);
    /// After entries were added, locked or unlocked.
    void LinkEntries();

    bool IsOpen() const { return _isOpen; }
    /// It doesn't open over a dialog, the chart, or a storylet that must be played.
    void ToggleOpen(bool endAttention);
    void ShowSection(bool isFirst, bool endAttention);

    void Update() override;

private:
    Ref<Button> ButtonOf(bool isFirst) const { return isFirst ? _firstButton : _secondButton; }
    /// The entries that can be chosen.
    std::vector<Ref<Selectable>> ChoicesOf(bool isFirst) const;
    void ApplySection();
    /// Or else the button of a section.
    void SelectFirstChoice(bool orFirstButton);
    void EndAttention();
    void OnGamepadModeChanged(bool hasGamepad);
    void RefreshTogglePrompt();
    void ShowKey();

    Ref<GameObject> _handle;
    Ref<CanvasGroup> _drawer;
    Ref<Label> _title;
    Ref<Button> _firstButton;
    Ref<Transform> _firstSection;
    Ref<Button> _secondButton;
    Ref<Transform> _secondSection;
    Ref<TabToggleHeader> _tabs;
    Ref<Button> _firstTab, _secondTab;
    /// What opens it: a key, or a button of the gamepad.
    Ref<Label> _key;
    /// For the gamepad, in place of the two buttons.
    Ref<GameObject> _caption;
    Ref<ButtonPromptBar> _prompts;
    Ref<Animator> _attention;
    Colour _attentionColour = {1, 1, 1, 1};
    Ref<PopupAutoClose> _autoClose;

    Service<IScreenStack> _screens{this};
    Service<IGameState> _state{this};
    Service<IInputDeviceService> _input{this};
    Service<IInputDeviceManager> _devices{this};
    std::function<void()> _onAttentionEnd;
    bool _wantsAttention = false;
    bool _isOpen = false;
    bool _isFirstShown = true;
    /// On the screen that the drawer covers: the selection comes back to it.
    Ref<GameObject> _selectedBelow;
};

}  // namespace vaylorn
