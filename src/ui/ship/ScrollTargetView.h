#pragma once

#include "engine/ui/CanvasGroup.h"
#include "ui/UiViewBase.h"
#include "ui/scrolling/GamepadScrollController.h"

namespace vaylorn {

/// The list of a side screen: sections, or entries, one below the other.
class ScrollTargetView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _scroll, _group)

    /// The gate is a presenter's `ShouldAutoSelect`.
    void BindScrollGate(std::function<bool()> gate) { _scroll->EnableStickScrolling(std::move(gate), true); }
    Transform& Content() const { return *_scroll->Content(); }
    GamepadScrollController& Scroll() const { return *_scroll; }
    CanvasGroup& Group() const { return *_group; }

private:
    Ref<GamepadScrollController> _scroll;
    Ref<CanvasGroup> _group;
};

}  // namespace vaylorn
