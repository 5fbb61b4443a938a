#pragma once

#include <cstdint>
#include <string>

namespace vaylorn {

class PanelModeSwitcher;

/// A screen, as others open and close it.
class IScreenPresenter {
public:
    virtual ~IScreenPresenter() = default;
    virtual bool IsOpen() const = 0;
    /// 0 to 3 for the side screens that the switcher steps through, −1 for all others.
    virtual int32_t Id() const = 0;
    virtual const std::string& Label() const = 0;
    /// Builds it unless it is open, and gives it the focus. Never closes it.
    virtual void Open() = 0;
    virtual void OpenOrClose() = 0;
    /// Closes nothing.
    virtual void GiveUpFocus() = 0;
    virtual void AttachSwitcher(PanelModeSwitcher& switcher) = 0;
    /// Closes it because another one takes its place; nothing when it is closed.
    virtual void Dismiss() = 0;
    virtual void Close() = 0;
    /// Closes it for another screen that opens at once: the game goes on waiting.
    virtual void CloseQuietly() = 0;
    /// The same, because the player goes elsewhere in port: what was begun on it is left, too.
    virtual void MakeWay() { CloseQuietly(); }
    /// Builds an open screen anew. It has the focus afterwards when it had it before.
    virtual void RefreshIfOpen() = 0;
    /// The figures at the head of an open screen.
    virtual void RefreshHeader() {}
};

}  // namespace vaylorn
