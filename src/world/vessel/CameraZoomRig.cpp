#include "world/vessel/CameraZoomRig.h"

#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "presentation/camera/AspectLetterbox.h"

namespace vaylorn {

namespace {

constexpr float height = -10;
/// From the middle of the picture to the middle of what the main panel leaves free, in widths of the picture.
constexpr float besidePanel = 0.28f;
/// Parts of the way aside that are gone in a second of real time.
constexpr float asideSpeed = 6;
constexpr const char* statusParameter = "Status";

}  // namespace

void CameraZoomRig::Start() {
    if (ScaledChild) _childScale = ScaledChild->Scale;
    SetSize(_configuration->CameraBaseSize);
}

void CameraZoomRig::LateUpdate() {
    // One that was left at a dock.
    if (!Vessel) return World::Get().Destroy(Object());
    Follow();
    if (!_state->IsScreenOpen) SetSize(Lerp(_size, WantedSize(), Time::Delta() * ZoomSpeed));
    if (StatusAnimator) StatusAnimator->SetInteger(statusParameter, _ticker->TerrorBand());
}

void CameraZoomRig::Follow() {
    Transform& place = GetTransform();
    const float width = 2 * _size * AspectLetterbox::Aspect;
    const float wanted = _state->IsMainPanelOpen ? -besidePanel * width : 0;
    const float before = std::exchange(_aside, Lerp(_aside, wanted, Time::UnscaledDelta() * asideSpeed));
    const Vec2F eased = Lerp(place.WorldPosition().XY() - Vec2F{before, 0},
                             Vessel->GetTransform().WorldPosition().XY(), Time::Delta() * FollowSpeed);
    place.SetWorldPosition({eased + _shakeOffset + Vec2F{_aside, 0}, height});
    place.SetWorldAngle(0);
}

Vec3F CameraZoomRig::ClampToRegion(Vec2F point) const {
    const RegionData& region = *Vessel->CurrentRegion();
    const float reach = static_cast<float>(region.Radius) + _configuration->CameraRegionMargin;
    return {region.Centre + (point - region.Centre).ClampedTo(reach), height};
}

float CameraZoomRig::WantedSize() const {
    const float base = _configuration->CameraBaseSize;
    if (_state->IsOverdriveMode) return base * (1 + _configuration->CameraOverdriveZoomFactor);
    const bool seesFarther = Vessel->SpeedBand() == VesselSpeedBand::Fast || Vessel->HasHostileCompany();
    return seesFarther ? base * (1 + _configuration->CameraZoomOutFactor) : base;
}

void CameraZoomRig::SetSize(float size) {
    _size = size;
    for (const Ref<Camera>& camera : {MainCamera, SecondCamera}) {
        if (camera) camera->OrthographicSize = size;
    }
    if (ScaledChild) ScaledChild->Scale = _childScale * (size / _configuration->CameraBaseSize);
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
