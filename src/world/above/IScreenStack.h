#pragma once

#include <functional>

#include "engine/ui/controls/ScrollView.h"
#include "world/above/IPopup.h"

namespace vaylorn {

/// The first five are the main group, the others the side group; one of each can be open.
enum class ScreenId {
    Story,
    Market,
    VesselExchange,
    Transfer,
    Prospects,
    Outfitting,
    CharacterSheet,
    Journal,
    ItemGrid,
    GroupedList,
    /// For handlers that run while no screen is open.
    None
};
ENUM_NAMES(ScreenId, Story, Market, VesselExchange, Transfer, Prospects, Outfitting, CharacterSheet, Journal,
           ItemGrid, GroupedList, None)

constexpr bool IsMainScreen(ScreenId screen) { return screen <= ScreenId::Prospects; }
constexpr bool IsSideScreen(ScreenId screen) {
    return screen > ScreenId::Prospects && screen < ScreenId::None;
}

/// The open screens. One of them has the focus, and with it the player's actions.
class IScreenStack {
public:
    virtual ~IScreenStack() = default;

    /// At each start of the world: actions reach the screens from here on, until `Reset`.
    virtual void Start() = 0;
    /// Forgets all screens and handlers.
    virtual void Reset() = 0;

    /// Gives the screen the focus, without `onResume`, and closes another one of its group. A screen that is
    /// open already is suspended first and starts anew, without its old handlers.
    virtual void Open(ScreenId screen, std::function<void()> onResume, std::function<void()> onSuspend,
                      Ref<ScrollView> scrollView = nullptr) = 0;
    /// The other open screen gets no focus.
    virtual void Close(ScreenId screen) = 0;
    virtual void CloseAndResume(ScreenId screen) = 0;
    virtual void Suspend(ScreenId screen) = 0;
    /// Without telling the screen.
    virtual void Remove(ScreenId screen) = 0;

    /// What the gamepad selects when the screen has the focus.
    virtual void SetSelectTarget(ScreenId screen, const Ref<GameObject>& target) = 0;
    virtual void SelectFocusedTarget() = 0;
    /// For whatever lay over the screens and has closed: what was selected before is selected again, or else
    /// what the open screen wants.
    virtual void GiveBackSelection(const Ref<GameObject>& before) = 0;
    virtual void Reselect(ScreenId screen) = 0;

    virtual void ToggleFocus() = 0;
    /// From the side group to the main one, or the other way; nothing when the focus is not there.
    virtual void ToggleFocusFrom(bool side) = 0;
    /// In port, when nothing of the main group is open.
    virtual void OpenMenuIfIdle() = 0;

    // Handlers end with their owner, and those of a screen when it closes. An open screen is needed.

    /// For presses that are meant; one that leads back may hear of all. An owner has one handler for an
    /// action of a screen; another one takes its place.
    virtual void Register(ScreenId screen, int32_t action, const Tracked& owner,
                          std::function<void()> handler, bool hearsAll = false) = 0;
    virtual void Unregister(ScreenId screen, int32_t action, const Tracked& owner) = 0;
    /// For steps of an axis.
    virtual void RegisterPair(ScreenId screen, int32_t axis, bool positive, const Tracked& owner,
                              std::function<void()> handler) = 0;
    virtual void StepHorizontal(bool positive) = 0;
    virtual void StepTab(bool positive) = 0;

    virtual bool IsOpen(ScreenId screen) const = 0;
    virtual bool IsFocused(ScreenId screen) const = 0;
    /// `None` when none has the focus.
    virtual ScreenId GetFocusedScreenId() const = 0;
    /// 1 at the top; −1 without a scroll view.
    virtual float GetFocusedScrollPosition() const = 0;
    virtual bool AnyMainOpen() const = 0;
    virtual bool AnySideOpen() const = 0;
    virtual bool AnyFocusedMain() const = 0;
    virtual bool AnyFocusedSide() const = 0;

    /// What the story screen gets back with the focus.
    virtual void SetMainBackAction(std::function<void()> action) = 0;
    void ClearMainBackAction() { SetMainBackAction(nullptr); }
    virtual void SetMainRepeatAction(std::function<void()> action) = 0;
    virtual void ApplyMainRepeatAction() = 0;

    /// The menu of the location.
    virtual void SetPopup(Ref<IPopup> popup) = 0;
    virtual Ref<IPopup> GetPopup() const = 0;
};

}  // namespace vaylorn
