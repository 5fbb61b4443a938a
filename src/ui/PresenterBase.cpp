#include "ui/PresenterBase.h"

#include "state/Gate.h"

namespace vaylorn {

bool PresenterBase::IsInputUnblocked() const { return Gate::OfPanels().IsOpen(*_gameState); }

bool PresenterBase::CanNavigate() const { return !_gameState->IsUsingGamepad || IsInputUnblocked(); }

bool PresenterBase::ShouldAutoSelect() const {
    return _gameState->IsUsingGamepad && _isAutoSelectReady && CanNavigate();
}

bool PresenterBase::IsStickAtRest() const {
    return std::abs(_input->GetAction(ActionId::Scroll).Value) < _configuration->StickRange.X;
}

void PresenterBase::StartGamepadSelection() {
    EndGamepadSelection();
    _isAutoSelectReady = _gameState->IsUsingGamepad && IsStickAtRest();
    if (_isAutoSelectReady) return;
    _stick = _input->InputEvents(ActionId::Scroll).Subscribe([this] { OnNavigationAxis(); });
}

void PresenterBase::EndGamepadSelection() {
    _stick.Dispose();
    _isAutoSelectReady = false;
}

void PresenterBase::OnNavigationAxis() {
    if (!_gameState->IsUsingGamepad || !CanNavigate()) return;
    _isAutoSelectReady = IsStickAtRest();
    if (_isAutoSelectReady) _stick.Dispose();
}

}  // namespace vaylorn
