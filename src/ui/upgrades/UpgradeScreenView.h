#pragma once

#include "engine/animation/Animator.h"
#include "ui/upgrades/ActionBarView.h"
#include "ui/upgrades/StatsPanelView.h"
#include "world/above/IMainUiView.h"
#include "world/above/INoticePopup.h"
#include "world/above/IScreenStack.h"
#include "world/above/IUpgradeScreenService.h"

namespace vaylorn {

/// Part of the scene behind the upgrade screen: it stirs when facets are offered.
class UpgradeStageAnimator final : public Component {
public:
    FIELDS(Component, _animator)

    void PlayStageTrigger() { _animator->SetTrigger("Offer"); }

    void Start() override { _upgrades->RegisterStageAnimator(*this); }

private:
    Ref<Animator> _animator;

    Service<IUpgradeScreenService> _upgrades{this};
};

/// Four panels that take turns above one action bar: the facets that the captain has, those on offer, the
/// options of one of them, and the stats for sale. It covers all else, and leaves it as it found it.
class UpgradeScreenView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _panels, _stats, _bar, _animator)

    /// Another screen may have stopped the game when this one was asked for, and something been selected.
    void Open(bool foundScreenOpen, const Ref<GameObject>& selected);
    void Close() override;
    UpgradeScreenMode Mode() const { return _mode; }

private:
    struct UiStateSnapshot {
        Ref<GameObject> Selection;
        bool WasScreenOpen = false;
        bool WasNoticeShown = false;
        bool WasHudActive = false;
        std::function<void()> OneShotAction;
        std::function<void()> BackAction;
    };

    template <class Panel>
    Panel& Show(UpgradeScreenMode mode);
    void ShowMain(int32_t newSlotId = 0);
    void ShowItems();
    void ShowOptionsForChosenItem();
    void ShowStatChoice();
    /// The bar lies below the last entry; without one, the way back is all there is to select.
    void PlaceBarBelow(const Ref<Selectable>& entry);
    /// With the gamepad, choosing the same again goes on.
    void Remember(Shared<Branch>& place, const Shared<Branch>& chosen, void (UpgradeScreenView::*goOn)());

    void Back();
    void ChooseFromMain();
    void ConfirmChosenOption();
    void ChooseStat(const Shared<Quality>& stat);
    void Restore(const UiStateSnapshot& snapshot);

    Ref<Transform> _panels;
    Ref<StatsPanelView> _stats;
    Ref<ActionBarView> _bar;
    Ref<Animator> _animator;

    Service<IUpgradeScreenService> _upgrades{this};
    Service<IScreenStack> _screens{this};
    Service<IGameState> _state{this};
    Service<IInputDeviceManager> _devices{this};
    Service<INoticePopup> _notice{this};
    Service<IMainUiView> _mainView{this};
    Service<IKnownQualities> _known{this};

    ReactiveProperty<UpgradeScreenMode> _mode;
    Ref<UiViewBase> _panel;
    std::optional<UiStateSnapshot> _snapshot;
    Shared<Branch> _item;
    Shared<Branch> _option;
};

}  // namespace vaylorn
