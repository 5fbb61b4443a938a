#include "ui/scrolling/ScrollRectTweener.h"

namespace vaylorn {

void ScrollRectTweener::ScrollTo(float position) {
    const Ref<ScrollView> view = Get<ScrollView>();
    const float hidden = view->ContentBounds().Height - view->Viewport().Height();
    ScrollTo(position, std::abs(position - view->VerticalPosition()) * std::max(hidden, 0.0f) / Speed);
}

void ScrollRectTweener::ScrollTo(float position, float seconds) {
    ScrollTo([position] { return position; }, seconds);
}

void ScrollRectTweener::ScrollTo(std::function<float()> position, float seconds, float staying) {
    Stop();
    const Ref<ScrollView> view = Get<ScrollView>();
    const auto move = [view, start = view->VerticalPosition(), position = std::move(position)](float way) {
        view->SetVerticalPosition(Lerp(start, position(), way));
    };
    _run = Tween::To<float>([] { return 0.0f; }, move, 1, seconds)
               .Append(Tween::To<float>([] { return 1.0f; }, move, 1, staying))
               .Play(*this, ClockKind::Real);
}

}  // namespace vaylorn
