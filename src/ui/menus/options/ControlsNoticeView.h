#pragma once

#include "engine/ui/controls/Button.h"
#include "ui/UiViewBase.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

/// A page that only tells something about the controls: whatever the player answers leads on.
class ControlsNoticeView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _answer)

    void Show(std::function<void()> action) {
        _devices->BackAction = action;
        _devices->SelectAndRemember(_answer->Object());
        Listen(_answer->Clicked(), std::move(action));
    }

private:
    Ref<Button> _answer;
    Service<IInputDeviceManager> _devices{this};
};

}  // namespace vaylorn
