#include "ui/hud/instruments/RatioGauge.h"

namespace vaylorn {

void RatioGauge::Set(int32_t amount, int32_t limit) {
    if (limit == 0) return;
    _text->SetText(std::to_string(amount) + "/" + std::to_string(limit));
    const float part = static_cast<float>(amount) / static_cast<float>(limit);
    if (_part == part) return;
    if (!_part) _follower->Progress = part;
    const float before = _part.value_or(part);
    if (part != before) (part < before ? _loss : _gain)->SetTrigger("Flash");
    _part = part;

    _sliding.Kill();
    _sliding = _marker->CreateSlideTween(part);
    _following.Kill();
    const auto get = [this] { return _follower->Progress; };
    const auto set = [this](float value) { _follower->Progress = value; };
    // A gain takes no time: the shade is never seen before the gauge.
    _following = Tween::Wait(FollowerDelay)
                     .Append(Tween::To<float>(get, set, part, (before - part) * FollowerRate))
                     .Play(*this, ClockKind::Real);
}

}  // namespace vaylorn
