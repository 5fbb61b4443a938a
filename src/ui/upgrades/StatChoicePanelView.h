#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"
#include "ui/EntryViewBase.h"
#include "world/above/IInputDeviceManager.h"
#include "world/captain/ProgressionService.h"

namespace vaylorn {

/// The four stats, in the order in which the upgrade screen shows them.
std::array<Shared<Quality>, 4> ShownStats(const IKnownQualities& known);

/// The next step of one stat: what it costs, and how near the captain's points are to that.
class StatUpgradeRowView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _name, _icon, _fill, _affordable, _tooDear, _remaining, _maxed, _price, _looks,
           _mousePrompt, _gamepadPrompt, _promptText)

    /// The action runs only when the step can be paid for.
    void Setup(const Shared<Quality>& stat, std::function<void()> activated);

private:
    bool CanUpgrade() const { return _progression->CanBuyUpgrade(_stat); }
    void ListenToPlayer();
    void Refresh();
    void Light(bool isOn);
    void TryActivate();

    Ref<Label> _name;
    Ref<Image> _icon;
    Ref<Image> _fill;
    Ref<GameObject> _affordable;
    Ref<Label> _tooDear;
    Ref<Label> _remaining;
    Ref<Label> _maxed;
    Ref<Label> _price;
    Ref<Animator> _looks;
    Ref<GameObject> _mousePrompt;
    Ref<Image> _gamepadPrompt;
    Ref<Label> _promptText;

    Service<IQualityChangeSource> _changes{this};
    Service<IProgressionService> _progression{this};
    Service<IGameState> _state{this};
    Service<IInputDeviceService> _input{this};
    Shared<Quality> _stat;
    std::function<void()> _activated;
    bool _isLit = false;
    /// The press that opened the panel buys nothing.
};

/// The four stats side by side, for a captain of the highest rank to spend points on.
class StatChoicePanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _heading, _rows)

    /// Gives the last row.
    Ref<Selectable> Setup(std::function<void(const Shared<Quality>&)> chosen, const Ref<Selectable>& below);

private:
    Ref<Label> _heading;
    std::vector<Ref<StatUpgradeRowView>> _rows;

    Service<IKnownQualities> _known{this};
    Service<IInputDeviceManager> _devices{this};
};

}  // namespace vaylorn
