#pragma once

#include "ui/PresenterBase.h"

namespace vaylorn {

class PanelModeSwitcher;

/// A side screen, as others open and close it.
class IScreenPresenter {
public:
    virtual ~IScreenPresenter() = default;
    virtual bool IsOpen() const = 0;
    /// 0 to 3 are the tabs that the switcher steps through, −1 is none of them.
    virtual int32_t Id() const = 0;
    virtual const std::string& Label() const = 0;
    /// Builds it unless it is open, and gives it the focus. Never closes it.
    virtual void Open() = 0;
    /// Closes an open screen, opens a closed one.
    virtual void OpenAlternate() = 0;
    /// Takes the screen off the stack of screens, but closes nothing.
    virtual void LeaveMode() = 0;
    virtual void AttachSwitcher(PanelModeSwitcher& switcher) = 0;
    /// Closes it because another tab takes its place; nothing when it is closed.
    virtual void Dismiss() = 0;
    virtual void Close() = 0;
};

/// Base of the side screens.
class ScreenPresenterBase : public PresenterBase, public IScreenPresenter {
public:
    FIELDS(PresenterBase)

    bool IsOpen() const override { return _isOpen; }
    int32_t Id() const override { return _id; }
    const std::string& Label() const override { return _label; }
    void OpenAlternate() override { _isOpen ? Close() : Open(); }
    void AttachSwitcher(PanelModeSwitcher& switcher) override { _switcher = &switcher; }
    void Dismiss() override { Close(); }

    bool IsInputUnblocked() const override;

protected:
    ScreenPresenterBase(int32_t id, std::string label) : _id(id), _label(std::move(label)) {}

    void SetOpen(bool isOpen) { _isOpen = isOpen; }
    /// The screen becomes the one that the tabs show; all others close.
    void ActivateTab();

private:
    const int32_t _id;
    const std::string _label;
    bool _isOpen = false;
    PanelModeSwitcher* _switcher = nullptr;
};

}  // namespace vaylorn
