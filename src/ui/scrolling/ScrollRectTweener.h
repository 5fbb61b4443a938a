#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/controls/ScrollView.h"

namespace vaylorn {

/// Scrolls the view on its object gently, on real time. The player's hand ends it.
class ScrollRectTweener final : public Component, public IDragHandler, public IScrollHandler {
public:
    FIELDS(Component, Speed)

    /// Units a second.
    float Speed = 3000;

    /// The view's own; added when it has none.
    static ScrollRectTweener& Of(ScrollView& view) { return view.Object().GetOrAdd<ScrollRectTweener>(); }

    /// 1 is the top, 0 the bottom.
    void ScrollTo(float position);
    void ScrollTo(float position, float seconds);
    /// To a place that may still move: it is asked for in each frame, also while the view stays there.
    void ScrollTo(std::function<float()> position, float seconds, float staying = 0);
    bool IsRunning() const { return _run.IsPlaying(); }
    void Stop() { _run.Kill(); }
    /// The view jumps to where it was going.
    void Complete() { _run.Complete(); }

    void OnBeginDrag(const PointerEvent&) override { Stop(); }
    void OnScroll(const PointerEvent&) override { Stop(); }

private:
    Tween::Handle _run;
};

}  // namespace vaylorn
