#pragma once

#include "engine/ui/controls/ScrollView.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

/// A scroll view that follows the selection, and that a stick pushed far out moves by itself.
class ScrollToSelection final : public ScrollView {
public:
    FIELDS(ScrollView)

    void ScrollBy(float distance);
    /// The view stays where it is when the next one is selected.
    void AdoptNextSelection() { _adoptsNext = true; }
    /// The view rests where it is, and the present selection counts as a new one.
    void ResetFollowState();

    void LateUpdate() override;

private:
    void FollowSelection();
    void FollowStick();

    Service<IInputDeviceManager> _devices{this};
    Ref<GameObject> _lastSelected;
    bool _adoptsNext = false;
    bool _isPushed = false;
    float _lastPush = 0;
};

}  // namespace vaylorn
