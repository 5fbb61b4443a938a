#pragma once

#include "ui/ScreenPresenterBase.h"

namespace vaylorn {

/// Makes tabs of the side screens: keeps one of them open, and steps from one to the next.
class PanelModeSwitcher final : public Tracked {
public:
    /// Throws when two screens have one id. A tab without a screen is passed over.
    PanelModeSwitcher(const std::vector<Ref<IScreenPresenter>>& screens, IMainUiView& mainView,
                      IInputDeviceService& input, IScreenStack& stack, IGameState& gameState);

    /// The screen says that it has opened; all others close.
    void Activate(IScreenPresenter& screen);
    void Step(bool forward);
    /// By its id; null when there is none.
    IScreenPresenter* Find(int32_t id) const;

private:
    IScreenPresenter& NextFrom(int32_t id, bool forward) const;

    std::map<int32_t, Ref<IScreenPresenter>> _screens;
    IMainUiView& _mainView;
    IScreenStack& _stack;
    IGameState& _gameState;
    int32_t _active = 0;
};

}  // namespace vaylorn
