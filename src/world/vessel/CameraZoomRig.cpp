#include "world/vessel/CameraZoomRig.h"

#include "engine/base/Random.h"
#include "engine/objects/World.h"

namespace vaylorn {

namespace {

constexpr float height = -10;
constexpr const char* statusParameter = "Status";

}  // namespace

void CameraZoomRig::Construct(VesselHeatSupplyTicker& ticker, IGameConfiguration& configuration,
                              IGameState& state) {
    _ticker = &ticker;
    _configuration = &configuration;
    _state = &state;
}

void CameraZoomRig::Start() {
    if (ScaledChild) _childScale = ScaledChild->Scale;
    SetSize(_configuration->CameraZoomBase);
}

void CameraZoomRig::LateUpdate() {
    // One that was left at a dock.
    if (!Vessel) return World::Get().Destroy(Object());
    Follow();
    if (!_state->IsScreenOpen) SetSize(Lerp(_size, WantedSize(), Time::Delta() * ZoomSpeed));
    if (StatusAnimator) StatusAnimator->SetInteger(statusParameter, _ticker->StatusLevel());
}

void CameraZoomRig::Follow() {
    Transform& place = GetTransform();
    const Vec2F eased = Lerp(place.WorldPosition().XY(), Vessel->GetTransform().WorldPosition().XY(),
                             Time::Delta() * FollowSpeed);
    place.SetWorldPosition({eased + _shakeOffset, height});
    place.SetWorldAngle(0);
}

Vec3F CameraZoomRig::ClampToRegion(Vec2F point) const {
    const RegionData& region = *Vessel->CurrentRegion();
    const float reach = static_cast<float>(region.Radius) + _configuration->VesselDistance;
    return {region.Centre + (point - region.Centre).ClampedTo(reach), height};
}

float CameraZoomRig::WantedSize() const {
    const float base = _configuration->CameraZoomBase;
    if (_state->IsOverdriveMode) return base * (1 + _configuration->CameraZoomFactorB);
    const bool seesFarther = Vessel->SpeedBand() == VesselSpeedBand::Fast || Vessel->HasCombatQuality();
    return seesFarther ? base * (1 + _configuration->CameraZoomFactorA) : base;
}

void CameraZoomRig::SetSize(float size) {
    _size = size;
    for (const Ref<Camera>& camera : {MainCamera, SecondCamera}) {
        if (camera) camera->OrthographicSize = size;
    }
    if (ScaledChild) ScaledChild->Scale = _childScale * (size / _configuration->CameraZoomBase);
}

Routine CameraZoomRig::RunShake(float amplitude, float seconds) {
    for (float elapsed = 0; elapsed < seconds; elapsed += Time::UnscaledDelta()) {
        IRandomSource& random = GameRandom::Shared();
        _shakeOffset = {random.Range(-amplitude, amplitude), random.Range(-amplitude, amplitude)};
        co_yield NextFrame();
    }
    _shakeOffset = {};
}

}  // namespace vaylorn
