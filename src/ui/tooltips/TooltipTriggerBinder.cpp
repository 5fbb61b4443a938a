#include "ui/tooltips/TooltipTriggerBinder.h"

#include "engine/input/Controls.h"
#include "engine/reactive/RxHelpers.h"
#include "engine/ui/events/UiSelection.h"
#include "ui/CreateView.h"
#include "ui/DelayedPointerEvents.h"
#include "ui/tooltips/ChartOverlayView.h"

namespace vaylorn {

namespace {

/// So that what is selected hears of it again.
void SelectAgain() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    UiSelection::Select(nullptr);
    UiSelection::Select(selected);
}

}  // namespace

TooltipTriggerBinder::TooltipTriggerBinder(IMainUiView& mainView, IGameState& state)
    : _mainView(mainView), _state(state) {}

void TooltipTriggerBinder::Initialize() {
    _flags.Dispose();
    const auto when = [this](const ReactiveProperty<bool>& flag, bool value, std::function<void()> action) {
        _flags.Add(RxHelpers::WhereSelect(flag, std::move(action), value));
    };
    const auto dismiss = [this] { DismissTooltip(); };
    const auto dismissInPlay = [this] {
        if (!_state.IsSceneInputLocked) DismissTooltip();
    };
    when(_state.IsSceneTransitionActive, true, dismiss);
    when(_state.IsPauseMenuOpen, true, dismissInPlay);
    when(_state.IsInStorylet, true, dismissInPlay);
    when(_state.IsBugReportOpen, false, dismiss);
    when(_state.IsUpgradeScreenOpen, true, [this] {
        if (_view && !_state.IsBugReportOpen) _view->Hide();
    });
    _isSelectionMode = false;
    DismissTooltip();
}

Ref<DelayedPointerEvents> TooltipTriggerBinder::BindTooltip(const Ref<GameObject>& target,
                                                            const std::string& title,
                                                            const std::string& body) {
    return BindContent(target, [=](ITooltipView& view) { view.ShowText(title, body); });
}

void TooltipTriggerBinder::BindDelayed(const Ref<GameObject>& target, const std::string& title,
                                       const std::string& body, float seconds) {
    if (const Ref<DelayedPointerEvents> events = BindTooltip(target, title, body))
        events->EnterDelay = seconds;
}

void TooltipTriggerBinder::BindEntry(const Ref<GameObject>& target, const std::string& title,
                                     const std::string& body, int32_t qualityId) {
    BindContent(target, [=](ITooltipView& view) { view.ShowWithQualityIcon(title, body, qualityId); });
}

void TooltipTriggerBinder::BindSelected(const Ref<GameObject>& control, const std::string& title,
                                        const std::string& body, int32_t qualityId) {
    BindContent(
        control, [=](ITooltipView& view) { view.ShowWithQualityIcon(title, body, qualityId); }, false);
}

void TooltipTriggerBinder::BindText(const Ref<GameObject>& target, const std::string& title,
                                    std::function<std::string()> text) {
    // The tooltip keeps it, to show it again.
    const auto textWhileThere = [target, text = std::move(text)] { return target ? text() : ""; };
    BindContent(target, [=](ITooltipView& view) { view.ShowLive(title, textWhileThere); });
}

void TooltipTriggerBinder::BindDetailed(const Ref<GameObject>& target, const std::string& title,
                                        const std::string& body, const Ref<Sprite>& picture) {
    BindContent(target, [=](ITooltipView& view) { view.ShowWithSprite(title, body, picture); });
}

Ref<DelayedPointerEvents> TooltipTriggerBinder::BindContent(const Ref<GameObject>& target, Content show,
                                                            bool heedsPointer) {
    if (!target) return nullptr;
    const Ref<DelayedPointerEvents> events = target->GetOrAdd<DelayedPointerEvents>();
    const auto request = [this, events, show = std::move(show)](bool isForPointer) {
        _shownFor = events;
        _isShownForPointer = isForPointer;
        Show(show);
    };
    const auto forget = [this, events] {
        // What is destroyed hears of no deselection.
        if (_shownFor.Identity() == events.Identity()) DismissTooltip();
        _bindings.erase(events);
    };
    const auto dismiss = [this] { DismissTooltip(); };
    const auto requestByPointer = [this, request, heedsPointer] {
        if (heedsPointer && !GoesBySelection()) request(true);
    };
    const auto dismissByPointer = [this] {
        if (_isShownForPointer || !GoesBySelection()) DismissTooltip();
    };
    // A click selects too.
    const auto requestBySelection = [request] {
        if (Controls::LastUsedDevice() != DeviceKind::Mouse) request(false);
    };
    Subscriptions& binding = _bindings[events];
    binding.Dispose();
    binding.Add(events->Rests().Subscribe(requestByPointer, forget));
    binding.Add(events->Leaves().Subscribe(dismissByPointer));
    binding.Add(events->Selects().Subscribe(requestBySelection));
    binding.Add(events->Deselects().Subscribe(dismiss));
    return events;
}

void TooltipTriggerBinder::Show(const Content& show) {
    if (_state.IsUsingGamepad && !_isSelectionMode) return;
    if (const Ref<ITooltipView> view = View()) show(*view);
}

Ref<ITooltipView> TooltipTriggerBinder::View() {
    if (!std::exchange(_hasMadeView, true)) {
        Guarded("the tooltip", [this] {
            ChartOverlayView& view = CreateView<ChartOverlayView>(_mainView.TooltipRoot());
            // What lies under the pointer was of no interest until now.
            view.MouseTaken().Subscribe(view, [this] {
                for (const auto& [events, binding] : _bindings) {
                    if (events) events->TellAgain();
                }
            });
            _view = view;
        });
    }
    return _view;
}

void TooltipTriggerBinder::DismissTooltip() {
    if (!_view || _state.IsBugReportOpen || (_isSelectionMode && _state.IsUsingGamepad)) return;
    _view->Hide();
}

bool TooltipTriggerBinder::HasSelectedTooltip() const {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    const Ref<DelayedPointerEvents> events = selected ? selected->Get<DelayedPointerEvents>() : nullptr;
    return events && _bindings.contains(events);
}

void TooltipTriggerBinder::SetSelectionMode(bool isOn) {
    _isSelectionMode = isOn;
    isOn ? SelectAgain() : DismissTooltip();
}

void TooltipTriggerBinder::ToggleTooltip() {
    if (_state.IsUsingGamepad) SetSelectionMode(!IsTooltipShown());
}

}  // namespace vaylorn
