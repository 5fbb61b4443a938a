#pragma once

#include "ui/UiViewBase.h"

namespace vaylorn {

/// A view that can stand in a panel slot of the main view. Its presenter may give it other ways to show and
/// hide than switching its object on and off: hiding then asks the presenter to close it.
class ShowHideBehaviour : public UiViewBase {
public:
    FIELDS(UiViewBase)

    /// 0 for the main slot, 1 for the right one.
    int32_t Slot = 0;

    void Show() { _show ? _show() : SetActive(true); }
    void Hide() { _hide ? _hide() : SetActive(false); }
    /// What back does while the view has the focus; may be empty.
    const std::function<void()>& HideAction() const { return _hide; }
    /// An empty one brings the usual way back.
    void SetShowHideActions(std::function<void()> show, std::function<void()> hide) {
        _show = std::move(show);
        _hide = std::move(hide);
    }

private:
    std::function<void()> _show;
    std::function<void()> _hide;
};

}  // namespace vaylorn
