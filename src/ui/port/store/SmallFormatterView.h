#pragma once

#include "ui/port/store/UiListPool.h"
#include "ui/widgets/CountGauge.h"
#include "ui/widgets/PanelFrameView.h"

namespace vaylorn {

/// Two pools of things side by side, and how full the hold is.
class SmallFormatterView final : public UiViewBase {
public:
    FIELDS(UiViewBase, Frame, _gauge, _left, _right)

    Ref<PanelFrameView> Frame;

    /// The gate is a presenter's `ShouldAutoSelect`.
    void Setup(const std::string& title, const std::string& text, std::function<bool()> gate) {
        Frame->SetTitle(title);
        Frame->SetSubtitle(text);
        Frame->Scroll().ResetToTop();
        Frame->Scroll().EnableStickScrolling(std::move(gate), true);
    }
    void SetGauge(int32_t count, int32_t maximum) { _gauge->Show(count, maximum); }
    UiListPool& LeftPool() const { return *_left; }
    UiListPool& RightPool() const { return *_right; }

private:
    Ref<CountGauge> _gauge;
    Ref<UiListPool> _left;
    Ref<UiListPool> _right;
};

}  // namespace vaylorn
