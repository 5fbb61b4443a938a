#include "ui/scrolling/ScrollRectTweener.h"

namespace vaylorn {

void ScrollRectTweener::ScrollTo(float position) {
    const Ref<ScrollView> view = Get<ScrollView>();
    const float hidden = view->ContentBounds().Height - view->Viewport().Height();
    ScrollTo(position, std::abs(position - view->VerticalPosition()) * std::max(hidden, 0.0f) / Speed);
}

void ScrollRectTweener::ScrollTo(float position, float seconds) {
    Stop();
    const Ref<ScrollView> view = Get<ScrollView>();
    _run = Tween::To<float>([view] { return view->VerticalPosition(); },
                            [view](float way) { view->SetVerticalPosition(way); }, position, seconds)
               .Play(*this, ClockKind::Real);
}

}  // namespace vaylorn
