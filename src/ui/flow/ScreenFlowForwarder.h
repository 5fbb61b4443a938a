#pragma once

#include "ui/flow/ScreenFlowManager.h"

namespace vaylorn {

/// Stands beside the animators of the backgrounds, whose events reach only their own object.
class ScreenFlowForwarder final : public Component {
public:
    FIELDS(Component, _manager)
    CALLS(Component, ShowNextMainBackdrop, ShowNextRightBackdrop, NoteRightBackdrop)

    bool HasManager() const { return bool(_manager); }
    void ShowNextMainBackdrop() {
        if (_manager) _manager->ShowNextMainBackdrop();
    }
    void ShowNextRightBackdrop() {
        if (_manager) _manager->ShowNextRightBackdrop();
    }
    void NoteRightBackdrop() {
        if (_manager) _manager->NoteRightBackdrop();
    }

private:
    Ref<ScreenFlowManager> _manager;
};

}  // namespace vaylorn
