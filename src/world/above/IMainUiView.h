#pragma once

#include <functional>
#include <string>

#include "engine/assets/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

class ButtonPromptBar;
class PlatformSdkManager;
class ShowHideBehaviour;

/// The frame of the whole interface: the places for views, two panel slots, and full-screen fades. There is
/// one, and it lasts as long as the game.
class IMainUiView {
public:
    virtual ~IMainUiView() = default;

    static constexpr int32_t MainSlot = 0;
    static constexpr int32_t RightSlot = 1;

    // Places for views, from back to front.

    /// Asking for it opens the main panel.
    virtual RectTransform& MainPanel() = 0;
    /// Holds the open side screen; without children there is none.
    virtual Transform& TabContainer() const = 0;
    /// Of what always shows in play; hidden by the upgrade screen.
    virtual Transform& HudRoot() const = 0;
    /// Tells by being active whether the HUD shows.
    virtual Transform& HudElement() const = 0;
    // The radial menu takes the first two to the place of the third.
    virtual Transform& QuickMenuRoot() const = 0;
    virtual Transform& QuickMenuPanelRoot() const = 0;
    virtual Transform& QuickMenuFront() const = 0;
    virtual Transform& ChartRoot() const = 0;
    virtual Transform& DetailRoot() const = 0;
    virtual Transform& ScreenRoot() const = 0;
    virtual Transform& HintsRoot() const = 0;
    virtual Transform& NoticesRoot() const = 0;
    virtual Transform& FrontEndRoot() const = 0;
    virtual Transform& MenuRoot() const = 0;
    virtual Transform& ListDetailRoot() const = 0;
    virtual Transform& PopupRoot() const = 0;
    virtual Transform& TooltipRoot() const = 0;
    virtual Transform& ReportRoot() const = 0;

    // The header of the side screens.

    virtual ButtonPromptBar& PromptBar() const = 0;
    virtual Button& StepButton(bool forwards) const = 0;
    virtual Button& CloseButton() const = 0;
    virtual Label& TitleLabel() const = 0;
    /// The prompts of a list; otherwise the header has them only while no main panel is open.
    virtual void ShowHeaderPrompts() = 0;
    virtual void HideHeaderPrompts() = 0;

    // The two panels.

    virtual void SetMainPanelOpen(bool isOpen) = 0;
    virtual void SetRightPanelOpen(bool isOpen) = 0;
    /// A view that stands in the right slot is closed first; one in the main slot stays its presenter's.
    virtual void OpenPanel(ShowHideBehaviour& view, int32_t slot) = 0;
    /// Ends the slot's view, and with `keepOpen` leaves the panel open for the next. Nothing for an empty
    /// slot.
    virtual void ClosePanel(int32_t slot, bool keepOpen = false) = 0;
    virtual bool NoPanelOpen() const = 0;
    /// Hides the view of the focused panel, else the fallback.
    virtual std::function<void()> GetBackAction(std::function<void()> fallback) const = 0;

    /// Behind the main panel, and behind the right one; they come in gently.
    virtual void SetBackground(const Ref<Sprite>& picture) = 0;
    virtual void SetBackgrounds(const Ref<Sprite>& picture, const Ref<Sprite>& rightPicture) = 0;

    // Full-screen fades, in real time. They may overlap: the darkest one is seen.

    /// The action runs while nothing can be seen.
    virtual void FadeOutAndIn(float seconds, std::function<void()> covered) = 0;
    /// The screen stays black.
    virtual void FadeOut(float seconds, std::function<void()> covered) = 0;
    virtual void FadeIn(float seconds, std::function<void()> cleared) = 0;

    /// After the resolution changed.
    virtual void ApplyAspectModes() = 0;

    /// The side panel of the radial menu: it shows fully when its group is opaque.
    virtual void AttachSidePanel(const Ref<CanvasGroup>& panel) = 0;
    virtual Ref<CanvasGroup> SidePanel() const = 0;

    virtual void SetPlatformClient(PlatformSdkManager& client) = 0;
    virtual Ref<PlatformSdkManager> PlatformClient() const = 0;
};

}  // namespace vaylorn
