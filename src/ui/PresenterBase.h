#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/wiring/Service.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"
#include "world/above/IDialogService.h"
#include "world/above/IMainUiView.h"

namespace vaylorn {

/// Base of the classes that run a screen or panel: they decide, their views show. A presenter takes its own
/// services in its constructor; those that it needs in a circle are `Service` members.
class PresenterBase : public Tracked, public Described, public Wired {
public:
    FIELDS(Described)

    /// Whether the player may do something here now.
    virtual bool IsInputUnblocked() const;
    /// The same for the gamepad; the mouse always may. Screens add that they have the focus.
    virtual bool CanNavigate() const;
    /// With the gamepad, once the scroll stick has come to rest after `StartGamepadSelection`. It is the gate
    /// for all scrolling of the views: a stick still held from before would scroll them at once.
    bool ShouldAutoSelect() const;

protected:
    IMainUiView& MainView() const { return *_mainView; }
    IDialogService& Dialogs() const { return *_dialogs; }
    IGameConfiguration& Configuration() const { return *_configuration; }
    IGameState& GameState() const { return *_gameState; }
    IInputDeviceService& Input() const { return *_input; }

    bool IsStickAtRest() const;
    /// When a screen opens or is built anew. Selects nothing.
    void StartGamepadSelection();
    /// When it closes, or another one gets the gamepad.
    void EndGamepadSelection();

private:
    void OnNavigationAxis();

    Service<IMainUiView> _mainView{this};
    Service<IDialogService> _dialogs{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _gameState{this};
    Service<IInputDeviceService> _input{this};
    Subscription _stick;
    bool _isAutoSelectReady = false;
};

}  // namespace vaylorn
