#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "state/IGameState.h"
#include "ui/UiViewBase.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

/// What the dialog service shows.
class IPopupView {
public:
    virtual ~IPopupView() = default;
    virtual Transform& ButtonContainer() const = 0;
    virtual void Show(const std::string& title, const std::string& text,
                      const std::vector<Ref<GameObject>>& buttons) = 0;
    virtual void Close() = 0;
};

/// A message with buttons that covers everything else. While it is open the selection stays inside it, so
/// that keys and gamepad can answer it too; then the selection and the back action are as they were before.
/// Dialogs may lie over one another and close in any order.
class ConfirmDialogView final : public UiViewBase, public IPopupView, public ICancelHandler {
public:
    FIELDS(UiViewBase, _title, _text, _buttonContainer)

    Transform& ButtonContainer() const override { return *_buttonContainer; }
    void Show(const std::string& title, const std::string& text,
              const std::vector<Ref<GameObject>>& buttons) override;
    void Close() override { UiViewBase::Close(); }
    void Unbind() override;

    /// The button that the back action presses; without one the player has to choose.
    void SetWayOut(const Ref<Button>& button) { _wayOut = button; }
    void OnCancel() override;

    void Update() override;

private:
    /// The dialogs over and under this one.
    std::vector<Ref<ConfirmDialogView>> Others() const;
    Ref<ConfirmDialogView> Above() const;
    void CaptureSelection();

    Ref<Label> _title;
    Ref<Label> _text;
    Ref<Transform> _buttonContainer;

    Service<IGameState> _state{this};
    Service<IScreenStack> _screens{this};
    std::vector<Ref<GameObject>> _buttons;
    Ref<Button> _wayOut;
    bool _isShown = false;
    bool _isLeaving = false;
    // Before it was opened.
    Ref<GameObject> _previousSelection;
    bool _wasSelectionHeld = false;
};

}  // namespace vaylorn
