#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameSettings.h"
#include "ui/PresenterBase.h"
#include "ui/hud/HudScreens.h"
#include "ui/hud/InputHintsView.h"
#include "ui/hud/RadialMenuView.h"
#include "world/above/IHudButtonBarPresenter.h"
#include "world/above/IInputDeviceManager.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

/// The ways to the ship's screens: buttons for the mouse, four of which have keys too, and the quick menu for
/// the gamepad. A button without a screen is switched off.
class HudButtonBarPresenter final : public PresenterBase, public IHudButtonBarPresenter {
public:
    FIELDS(PresenterBase)

    HudButtonBarPresenter(HudScreens& screens, IQualityChangeSource& changes, ICharacterProvider& characters,
                          IInputDeviceManager& devices, IKnownQualities& known)
        : _screens(screens), _changes(changes), _characters(characters), _devices(devices), _known(known) {}

    void Show() override;
    void Close() override;
    void ClearSubscriptions() override;
    void ShowBadge(int32_t count) override;
    void AddToBadge(int32_t count) override;
    void SetHintsHidden(bool isHidden) override;

private:
    using Action = std::function<void()>;

    void Connect(HudButton button, Action open, int32_t shortcut = 0);
    /// For a screen that has no icon in the bar.
    void ConnectKey(int32_t action, const Action& open);
    void ConnectScreens();
    void RunIfIdle(const Action& action) const;
    void OnGoodsChanged() const;
    /// A captain who took over from another one may have promotions to choose.
    void CheckCarriedOverCharacter();
    bool IsPromotionDue() const;
    Routine AwaitArrival();
    void OpenStartScreenAtSea();

    HudScreens& _screens;
    IQualityChangeSource& _changes;
    ICharacterProvider& _characters;
    IInputDeviceManager& _devices;
    IKnownQualities& _known;
    Service<IGameSettings> _settings{this};
    Ref<InputHintsView> _bar;
    Ref<RadialMenuView> _quickMenu;
    Subscriptions _subscriptions;
    bool _isStartPending = false;
};

}  // namespace vaylorn
