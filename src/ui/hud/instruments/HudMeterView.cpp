#include "ui/hud/instruments/HudMeterView.h"

#include "ui/hud/HudScreens.h"
#include "ui/hud/HudTexts.h"

namespace vaylorn {

namespace {

/// From here on the engine is overheated.
constexpr float peak = 100;

}  // namespace

void HudMeterView::Start() {
    const GaugeTexts& texts = HudTexts::Get().Gauges;
    Tooltips().BindTooltip(Object(), texts.Heat, texts.HeatText);
}

void HudMeterView::SetTarget(int32_t value) {
    _target = static_cast<float>(value);
    _level = std::max(_level, _target);
    CoolDown();
}

void HudMeterView::EnterPeak() {
    _isAtPeak = true;
    _stage = Stage::Peak;
    ShowMotions();
}

void HudMeterView::SetHighlighted(bool isHighlighted) {
    _isHighlighted = isHighlighted;
    ShowMotions();
}

void HudMeterView::ShowCharging(float amount) {
    _innerBase = amount;
    _isFull = _isReversed = false;
    SetState(State::Charging);
}

void HudMeterView::ShowEngaged() {
    _isFull = true;
    _isReversed = false;
    SetState(State::Full);
}

void HudMeterView::ShowWindingDown() {
    _isReversed = true;
    SetState(State::WindingDown);
}

void HudMeterView::ShowResumed() {
    _isReversed = false;
    SetState(State::Resumed);
}

void HudMeterView::ShowVented() {
    _isFull = _isReversed = false;
    SetState(State::Vented);
}

void HudMeterView::ResetStates() {
    _innerBase = _progress = 0;
    _isFull = _isReversed = false;
    SetState(State::None);
}

void HudMeterView::SetProgress(float progress) {
    _progress = progress;
    ShowMotions();
}

void HudMeterView::SetState(State state) {
    _state = state;
    ShowMotions();
}

void HudMeterView::ShowMotions() {
    _stateMotion->SetInteger("State", static_cast<int32_t>(_state));
    _stateMotion->SetBool("Locked", _isHighlighted);
    _stateMotion->SetFloat("Speed", Lerp(1, TopSpeed, _progress));
    _peakMotion->SetInteger("Stage", static_cast<int32_t>(_stage));
}

void HudMeterView::CoolDown() {
    if (_level >= peak || _stage == Stage::Usual) return;
    _stage = _stage == Stage::Peak ? Stage::Cooling : Stage::Usual;
    ShowMotions();
}

void HudMeterView::RefreshSounds() const {
    const bool isHot = _level > static_cast<float>(_configuration->MeterAlarmThreshold);
    for (const auto& [loop, isOn] : {std::pair(&*_peakLoop, _isAtPeak), std::pair(&*_alarmLoop, isHot)}) {
        if (!_gameState->IsPaused) {
            loop->SetState(isOn && !_gameState->IsScreenTransitionRunning);
        } else if (loop->IsOn()) {
            // Its fade would wait for the game to go on.
            loop->StopNow();
        }
    }
}

void HudMeterView::Update() {
    const float before = std::ceil(_level);
    _level = Lerp(_level, _target, Time::Delta() * SmoothingRate);
    // Vented at one stroke, it still passes the stages on its way down.
    if (std::ceil(_level) != before) CoolDown();
    RefreshFills();
    RefreshWarning();
    RefreshSounds();
    const Ref<IPlayerVessel> vessel = _screens->Vessel();
    _cruising->SetActive(vessel && vessel->IsCruising());
}

void HudMeterView::RefreshWarning() {
    const bool isCooling = _ticker->IsCooling();
    _peakMotion->SetBool("Cooling", isCooling);
    if (!isCooling && !_isAtPeak) return;
    _overheated->SetActive(!isCooling);
    _cooling->SetActive(isCooling);
}

void HudMeterView::RefreshFills() {
    if (_scale <= 0) return;
    const float part = Clamp01(_isReversed ? 1 - _progress : _progress);
    const float inner = _isFull && !_isReversed ? _innerBase : _innerBase * part;
    _innerFill->SetFillAmount(inner);
    _outerFill->SetFillAmount(inner + _level / _scale);
}

}  // namespace vaylorn
