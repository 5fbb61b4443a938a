#pragma once

#include "ui/flow/ScreenFlowManager.h"

namespace vaylorn {

/// Stands beside the animators of the backgrounds, whose events reach only their own object.
class ScreenFlowForwarder final : public Component {
public:
    FIELDS(Component, _manager)
    CALLS(Component, ShowImageB, ShowImageBAndClear, BeginTransition)

    void ShowImageB() {
        if (_manager) _manager->ShowImageB();
    }
    void ShowImageBAndClear() {
        if (_manager) _manager->ShowImageBAndClear();
    }
    void BeginTransition() {
        if (_manager) _manager->BeginTransition();
    }

private:
    Ref<ScreenFlowManager> _manager;
};

}  // namespace vaylorn
