#include "ui/flow/SavingSign.h"

namespace vaylorn {

void SavingSign::BeginSaving() {
    ++_running;
    _shownTime = 0;
    if (Object().IsActive()) return;
    _group->SetAlpha(0);
    Object().SetActive(true);
}

void SavingSign::EndSaving() {
    if (_running == 0) return Log::Error("the end of a saving that never began");
    --_running;
}

void SavingSign::Update() {
    static_cast<RectTransform&>(GetTransform())
        .SetAnchoredPosition(_state->IsChartOpen ? _placeOnChart : _place);
    _shownTime += Time::UnscaledDelta();
    const bool isWanted = _running > 0 || _shownTime < _shortestTime;
    const float duration = isWanted ? _fadeInTime : -_fadeOutTime;
    const float step = duration == 0 ? (isWanted ? 1.0f : -1.0f) : Time::UnscaledDelta() / duration;
    _group->SetAlpha(_group->Alpha() + step);
    if (!isWanted && _group->Alpha() == 0) Object().SetActive(false);
}

}  // namespace vaylorn
