#include "regions/AnimatedBannerView.h"

namespace vaylorn {

void AnimatedBannerView::Show(std::function<void()> shown) {
    _isShown = _state->IsBannerShown = true;
    Play("Coming", std::move(shown));
}

void AnimatedBannerView::Play(std::string_view state, std::function<void()> done) {
    _run.Stop();
    if (_motion) _motion->Play(state);
    _run = StartRoutine(Finish(std::move(done)));
}

Routine AnimatedBannerView::Finish(std::function<void()> done) const {
    if (_motion) co_yield Seconds{_motion->CurrentLength(), ClockKind::Real};
    co_yield NextFrame();
    if (done) done();
}

void AnimatedBannerView::Unbind() {
    if (std::exchange(_isShown, false)) _state->IsBannerShown = false;
    UiViewBase::Unbind();
}

}  // namespace vaylorn
