#include "ui/story/Appearing.h"
#include "ui/story/TabbedMenuPresenter.h"

namespace vaylorn {

namespace {

// In real time: the game stands still behind the screen.
constexpr float pageFade = 0.2f;
constexpr Seconds challengeReading = {1, ClockKind::Real};

/// When the list begins to scroll to what is new, and how long that takes.
struct Scrolling {
    double Start;
    float Length;
};
/// Sooner where the text above the choices is out of view already.
constexpr Scrolling toAnswer = {1.2, 0.3f}, toAnswerFromBelow = {0.7, 0.5f}, toNextPage = {0.5, 0.5f};
/// What is new can be read for a moment before it can be used.
constexpr double lookingOn = 0.3;
/// Of that, until the other choices have gone, while the way on is still faint.
constexpr double untilSettled = 0.05;
/// The list follows what the leaving choices still move.
constexpr float afterwards = 0.2f;
/// Until the other choices are gone: before the answer shows, or before the next page can be used, for nobody
/// hits a choice that slides away.
constexpr double beforeAnswer = 1.4, beforeUse = toNextPage.Start + lookingOn;

Seconds Real(double seconds) { return {seconds, ClockKind::Real}; }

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
    // The town's list is known; a storylet isn't.
    if (_frame && Current()) co_yield Real(lookingOn);
}

Routine TabbedMenuPresenter::Fade(float from, float to) {
    for (float time = 0; time < pageFade && _frame; time += Time::UnscaledDelta()) {
        _frame->SetAlpha(from + (to - from) * time / pageFade);
        co_yield NextFrame();
    }
    if (_frame) _frame->SetAlpha(to);
}

void TabbedMenuPresenter::BeginMotion() {
    GameState().IsStoryletTransitionRunning.SetAndNotify(true);
    Devices().ForgetSelection();
    for (GameObject* const object : {&_next->Object(), &_frame->Footer().Object()}) {
        object->Get<CanvasGroup>()->SetAlpha(0);
        object->SetActive(false);
    }
}

void TabbedMenuPresenter::MakeRoom() {
    _next->SetActive(true);
    _frame->Footer().Object().SetActive(true);
    _frame->HugContent();
}

Routine TabbedMenuPresenter::Reveal(Ref<MenuEntriesPanelView> page, Ref<OptionsRowView> chosen,
                                    Lines challenges) {
    const AtEnd end([this] { EndMotion(); });
    BeginMotion();
    for (const Ref<OptionsRowView>& row : page->Choices()) row->Disable();
    chosen->ShowOutcome(challenges);
    if (!challenges.empty()) co_yield challengeReading;
    const bool isAnswer = !_next.As<MenuEntriesPanelView>();
    for (const Ref<OptionsRowView>& row : page->Choices()) {
        if (row && !(row == chosen)) row->Leave(isAnswer ? beforeAnswer : beforeUse);
    }
    // Not with a ?:, from which g++ 12 destroys the routine twice.
    if (isAnswer) {
        co_yield ShowAnswer(page, chosen);
    } else {
        co_yield ShowNextPage();
    }
}

Routine TabbedMenuPresenter::ReadOn() {
    const AtEnd end([this] { EndMotion(); });
    BeginMotion();
    co_yield ShowNextPage();
}

Routine TabbedMenuPresenter::ShowAnswer(Ref<MenuEntriesPanelView> page, Ref<OptionsRowView> chosen) {
    const Scrolling scrolling = page->IsTextIn(_frame->Scroll()) ? toAnswer : toAnswerFromBelow;
    // Without it a page that is scrolled down would slide back as the other choices go, only to turn around.
    if (_next && _frame->SpareHeight() < 0) _next->SetActive(true);
    co_yield Real(scrolling.Start);
    if (!_next || !chosen) co_return;
    MakeRoom();
    ScrollTo(*_next, chosen->GetRectTransform(), scrolling.Length);
    co_yield Real(beforeAnswer - scrolling.Start);
    ShowNext();
    // Now, so that the way on doesn't move once it is lit.
    co_yield Real(untilSettled);
    if (_frame) _frame->HugContent();
    co_yield Real(lookingOn - untilSettled);
}

Routine TabbedMenuPresenter::ShowNextPage() {
    const Ref<StoryPartView> next = _next;
    MakeRoom();
    ShowNext();
    co_yield Real(toNextPage.Start);
    if (next) ScrollTo(*next, next->GetRectTransform(), toNextPage.Length);
    co_yield Real(lookingOn);
}

void TabbedMenuPresenter::ScrollTo(StoryPartView& part, const RectTransform& start, float seconds) {
    GamepadScrollController& list = _frame->Scroll();
    const auto place = [list = Ref(list), part = Ref(part), start = Ref(start)] {
        return part && start ? part->PositionIn(*list, *start) : list->VerticalPosition();
    };
    list.TweenNormalizedPosition(place, seconds, afterwards);
}

void TabbedMenuPresenter::ShowNext() {
    const Ref<StoryPartView> next = std::exchange(_next, nullptr);
    if (!next) return;
    for (GameObject* const object : {&next->Object(), &_frame->Footer().Object()}) {
        object->SetActive(true);
        CanvasGroup& group = *object->Get<CanvasGroup>();
        FadeIn(group, group);
    }
    RefreshPrompts();
}

void TabbedMenuPresenter::EndMotion() {
    if (!GameState().IsStoryletTransitionRunning) return;
    GameState().IsStoryletTransitionRunning.SetAndNotify(false);
    if (!_frame) return;
    _frame->SetAlpha(1);
    _frame->Footer().Object().SetActive(true);
    _frame->Footer().Object().Get<CanvasGroup>()->SetAlpha(1);
    ShowNext();
    FinishPage();
}

void TabbedMenuPresenter::FinishPage() {
    if (!GameState().IsStoryletTransitionRunning)
        SetFirstSelection(_firstChoice ? _firstChoice->Object() : Ref<GameObject>());
    RefreshPrompts();
    _frame->HugContent();
}

}  // namespace vaylorn
