#include "ui/hud/instruments/ResourceGauge.h"

namespace vaylorn {

namespace {

/// What is used up by the second moves the marker by a few pixels, which need no gliding.
constexpr float shortestGlide = 0.03f;

}  // namespace

void ResourceGauge::SetCount(int32_t count) {
    if (count < _shownCount && _draining.IsPlaying()) {
        _draining.Kill();
        Drain(1);
    }
    _shownCount = count;
    _count->SetText(std::to_string(count));
    _stock->SetFillAmount(InverseLerp(0, FullStock, static_cast<float>(count)));
    ShowWarning();
}

void ResourceGauge::SetSlider(float part) {
    _sliding.Kill();
    if (std::abs(part - _marker->Progress) < shortestGlide) {
        _marker->Progress = part;
    } else {
        _sliding = _marker->CreateSlideTween(part);
    }
    _sliderPercent = RoundToInt(part * 100);
}

void ResourceGauge::ClearTrail() {
    _draining.Kill();
    _trail->Progress = 0;
}

void ResourceGauge::Drain(float from) {
    // What it shows already tells of a larger loss.
    if (_draining.IsPlaying() && from < _trailStart * (1 - _draining.Progress())) return;
    _draining.Kill();
    _trailStart = from;
    _trail->Progress = from;
    const auto get = [this] { return _trail->Progress; };
    const auto set = [this](float part) { _trail->Progress = part; };
    _draining = Tween::Wait(TrailDelay)
                    .Append(Tween::To<float>(get, set, 0, from * TrailRate))
                    .Play(*this, ClockKind::Real);
}

}  // namespace vaylorn
