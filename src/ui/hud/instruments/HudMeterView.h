#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "presentation/audio/SoundEmitter.h"
#include "state/IGameState.h"
#include "ui/UiViewBase.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

class HudScreens;

/// How hot the engine is, and what overdrive would add to that or has added. Two alarms tell of too much.
class HudMeterView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _outerFill, _innerFill, _stateMotion, _peakMotion, _peakLoop, _alarmLoop, _cruising,
           _overheated, _cooling, TopSpeed, SmoothingRate)

    /// Of the animations while overdrive is at its fastest.
    float TopSpeed = 3;
    /// How quickly the level falls to where it belongs.
    float SmoothingRate = 10;

    /// A rise shows at once.
    void SetTarget(int32_t value);
    /// The value that fills the meter.
    void SetScale(int32_t value) { _scale = static_cast<float>(value); }
    void EnterPeak();
    void LeavePeak() { _isAtPeak = false; }
    /// Overdrive can't be had.
    void SetHighlighted(bool isHighlighted);

    // What overdrive does. `amount` is a part of the meter.

    void ShowCharging(float amount);
    void ShowChargeLost() { SetState(State::ChargeLost); }
    void ShowEngaged();
    void ShowWindingDown();
    void ShowResumed();
    void ShowVented();
    void ResetStates();
    /// 0 to 1.
    void SetProgress(float progress);

    void Start() override;
    void OnEnable() override { ShowMotions(); }
    void Update() override;

private:
    enum class State { None, Charging, ChargeLost, Full, WindingDown, Resumed, Vented };
    enum class Stage { Usual, Cooling, Peak };

    void SetState(State state);
    void CoolDown();
    /// Not while the player reads or trades, nor for a ship that is gone.
    void RefreshSounds() const;
    void RefreshFills();
    /// Guns and thrusters rest until it has cooled down, however low the bar stands.
    void RefreshWarning();
    /// Animators forget everything while the meter is hidden.
    void ShowMotions();

    Ref<Image> _outerFill;
    Ref<Image> _innerFill;
    Ref<Animator> _stateMotion;
    Ref<Animator> _peakMotion;
    Ref<SoundEmitter> _peakLoop;
    Ref<SoundEmitter> _alarmLoop;
    Ref<GameObject> _cruising;
    // What the warning says.
    Ref<GameObject> _overheated;
    Ref<GameObject> _cooling;

    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _gameState{this};
    Service<HudScreens> _screens{this};
    Service<VesselHeatSupplyTicker> _ticker{this};
    State _state = State::None;
    Stage _stage = Stage::Usual;
    bool _isAtPeak = false;
    bool _isHighlighted = false;
    float _innerBase = 0;
    float _progress = 0;
    bool _isFull = false;
    bool _isReversed = false;
    float _level = 0;
    float _target = 0;
    float _scale = 0;
};

}  // namespace vaylorn
