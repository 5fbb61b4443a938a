#include "ui/PanelModeSwitcher.h"

#include "state/Gate.h"

namespace vaylorn {

namespace {

/// All side screens but the last one.
constexpr int32_t tabCount =
    static_cast<int32_t>(ScreenId::GroupedList) - static_cast<int32_t>(ScreenId::Outfitting);

}  // namespace

PanelModeSwitcher::PanelModeSwitcher(const std::vector<Ref<IScreenPresenter>>& screens, IMainUiView& mainView,
                                     IInputDeviceService& input, IScreenStack& stack, IGameState& gameState)
    : _mainView(mainView), _stack(stack), _gameState(gameState) {
    for (const Ref<IScreenPresenter>& screen : screens) {
        if (!_screens.try_emplace(screen->Id(), screen).second) {
            throw DuplicateKey("two screens have the tab " + std::to_string(screen->Id()));
        }
        screen->AttachSwitcher(*this);
    }
    _mainView.StepButton(true).Clicked().Subscribe(*this, [this] { Step(true); });
    _mainView.StepButton(false).Clicked().Subscribe(*this, [this] { Step(false); });
    _mainView.CloseButton().Clicked().Subscribe(*this, [this] {
        // A screen that is no tab has somewhere to go back to, and sees to that itself.
        if (IScreenPresenter* const open = _active < 0 ? nullptr : Find(_active)) open->Dismiss();
    });
    const auto stepByKey = [this](bool forward) {
        return [this, forward] {
            // The menu of the port has tabs of its own.
            const Ref<IPopup> menu = _stack.GetPopup();
            if (!menu || !menu->IsMenuShown()) Step(forward);
        };
    };
    input.PressEvents(ActionId::NextTab).Subscribe(*this, stepByKey(true));
    input.PressEvents(ActionId::PreviousTab).Subscribe(*this, stepByKey(false));
}

void PanelModeSwitcher::Activate(IScreenPresenter& screen) {
    for (const auto& [id, other] : _screens) {
        if (&*other != &screen) other->Dismiss();
    }
    _active = screen.Id();
    _mainView.TitleLabel().SetText(screen.Label());
}

void PanelModeSwitcher::Step(bool forward) {
    if (!Gate::OfScreens().IsOpen(_gameState) || _mainView.TabContainer().ChildCount() == 0) return;
    if (!_stack.AnyFocusedSide()) {
        if (_gameState.IsUsingGamepad) return;
        if (_gameState.IsOverlayPanelOpen) _stack.ToggleFocus();
    }
    IScreenPresenter& old = *Find(_active);
    IScreenPresenter& wanted = NextFrom(_active, forward);
    old.GiveUpFocus();
    try {
        wanted.Open();
    } catch (...) {
        // The tab that was open is still there.
        old.Open();
        throw;
    }
}

IScreenPresenter& PanelModeSwitcher::NextFrom(int32_t id, bool forward) const {
    // A screen that is no tab lies before the first one.
    if (!forward) id = std::max(id, 0);
    IScreenPresenter* next = nullptr;
    while (!next) {
        id = (id + (forward ? 1 : tabCount - 1)) % tabCount;
        next = Find(id);
    }
    return *next;
}

IScreenPresenter* PanelModeSwitcher::Find(int32_t id) const {
    const auto screen = _screens.find(id);
    return screen == _screens.end() ? nullptr : &*screen->second;
}

}  // namespace vaylorn
