#pragma once

#include "state/IGameState.h"
#include "ui/tooltips/ITooltipBinder.h"
#include "ui/tooltips/ITooltipView.h"
#include "world/above/IMainUiView.h"

namespace vaylorn {

class TooltipTriggerBinder final : public ITooltipBinder {
public:
    TooltipTriggerBinder(IMainUiView& mainView, IGameState& state);

    void Initialize() override;

    Ref<DelayedPointerEvents> BindTooltip(const Ref<GameObject>& target, const std::string& title,
                                          const std::string& body) override;
    void BindDelayed(const Ref<GameObject>& target, const std::string& title, const std::string& body,
                     float seconds) override;
    void BindEntry(const Ref<GameObject>& target, const std::string& title, const std::string& body,
                   int32_t qualityId) override;
    void BindSelected(const Ref<GameObject>& control, const std::string& title, const std::string& body,
                      int32_t qualityId) override;
    void BindText(const Ref<GameObject>& target, const std::string& title,
                  std::function<std::string()> text) override;
    void BindDetailed(const Ref<GameObject>& target, const std::string& title, const std::string& body,
                      const Ref<Sprite>& picture) override;

    void DismissTooltip() override;
    bool IsTooltipShown() const override { return _view && _view->IsShown(); }
    bool HasSelectedTooltip() const override;
    void SetSelectionMode(bool isOn) override;
    void ToggleTooltip() override;

private:
    using Content = std::function<void(ITooltipView&)>;

    Ref<DelayedPointerEvents> BindContent(const Ref<GameObject>& target, Content show,
                                          bool heedsPointer = true);
    void Show(const Content& show);
    bool GoesBySelection() { return View() && View()->GoesBySelection(); }
    /// Empty when its prefab is broken: then there are no tooltips, and the rest of the interface works.
    Ref<ITooltipView> View();

    IMainUiView& _mainView;
    IGameState& _state;
    Ref<ITooltipView> _view;
    Ref<DelayedPointerEvents> _shownFor;
    bool _isShownForPointer = false;
    bool _hasMadeView = false;
    /// What ends with each target, or when it gets another tooltip.
    std::unordered_map<Ref<DelayedPointerEvents>, Subscriptions> _bindings;
    Subscriptions _flags;
    /// With the gamepad: tooltips follow the selection.
    bool _isSelectionMode = false;
};

}  // namespace vaylorn
