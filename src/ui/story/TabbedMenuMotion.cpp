#include "ui/TransitionDurations.h"
#include "ui/story/QualitiesPanelView.h"
#include "ui/story/TabbedMenuPresenter.h"

namespace vaylorn {

namespace {

// In real time: the game stands still behind the screen.
constexpr float pageFade = 0.2f;
constexpr Seconds challengeReading = {1, ClockKind::Real};
/// Until the other choices are gone.
constexpr Seconds leaving = {1.4, ClockKind::Real};
constexpr float scrollTime = 0.5f;

class AtEnd {
public:
    explicit AtEnd(std::function<void()> action) : _action(std::move(action)) {}
    AtEnd(const AtEnd&) = delete;
    AtEnd& operator=(const AtEnd&) = delete;
    ~AtEnd() { Guarded("the end of a page's motion", _action); }

private:
    std::function<void()> _action;
};

}  // namespace

Routine TabbedMenuPresenter::ComeIn() {
    const AtEnd end([this] { EndMotion(); });
    GameState().IsStoryletTransitionRunning.SetAndNotify(true);
    co_yield TransitionDurations::ComingIn;
}

void TabbedMenuPresenter::Turn(Action build) {
    if (!_frame) return build();
    // The way back was that of the page that goes.
    _back = nullptr;
    RunRoutine(TurnPage(std::move(build)), &*_frame, "the turning of a story's page");
}

Routine TabbedMenuPresenter::TurnPage(Action build) {
    const AtEnd end([this] { EndMotion(); });
    GameState().IsStoryletTransitionRunning.SetAndNotify(true);
    co_yield Fade(1, 0);
    if (!Guarded("a page of the story", build)) Fail();
    co_yield Fade(0, 1);
}

Routine TabbedMenuPresenter::Fade(float from, float to) {
    for (float time = 0; time < pageFade && _frame; time += Time::UnscaledDelta()) {
        _frame->SetAlpha(from + (to - from) * time / pageFade);
        co_yield NextFrame();
    }
    if (_frame) _frame->SetAlpha(to);
}

Routine TabbedMenuPresenter::Reveal(Ref<OptionsRowView> chosen, MenuEntriesPanelView::Entries others,
                                    Lines challenges) {
    const AtEnd end([this] { EndMotion(); });
    GameState().IsStoryletTransitionRunning.SetAndNotify(true);
    Devices().ForgetSelection();
    _next->SetActive(false);
    _frame->Footer().Object().SetActive(false);
    for (const Ref<OptionsRowView>& row : others) row->Disable();
    chosen->ShowOutcome(challenges);
    if (!challenges.empty()) co_yield challengeReading;
    for (const Ref<OptionsRowView>& row : others) {
        if (row && !(row == chosen)) row->Leave();
    }
    co_yield leaving;
    // New choices must all be seen, and the answer before them only where there is room for it.
    const Ref<MenuEntriesPanelView> page = _next.As<MenuEntriesPanelView>();
    EndMotion();
    GamepadScrollController& list = _frame->Scroll();
    const float position = page ? page->PositionIn(list)
                                : UiUtility::NormalizedPositionForChild(list, chosen->GetRectTransform());
    list.TweenNormalizedPosition(Clamp01(position), scrollTime);
}

void TabbedMenuPresenter::EndMotion() {
    if (!GameState().IsStoryletTransitionRunning) return;
    GameState().IsStoryletTransitionRunning.SetAndNotify(false);
    if (!_frame) return;
    _frame->SetAlpha(1);
    _frame->Footer().Object().SetActive(true);
    if (_next) _next->SetActive(true);
    if (const Ref<QualitiesPanelView> outcome = _next.As<QualitiesPanelView>()) outcome->Appear();
    if (const Ref<MenuEntriesPanelView> page = _next.As<MenuEntriesPanelView>()) page->Appear();
    _next = nullptr;
    FinishPage();
}

void TabbedMenuPresenter::FinishPage() {
    if (!GameState().IsStoryletTransitionRunning)
        SetFirstSelection(_firstChoice ? _firstChoice->Object() : Ref<GameObject>());
    RefreshPrompts();
    _frame->HugContent();
}

}  // namespace vaylorn
