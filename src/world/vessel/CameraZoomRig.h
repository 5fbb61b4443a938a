#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "state/IGameState.h"
#include "world/vessel/PlayerVesselSystems.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

/// The camera over the vessel: it follows, steps back when there is more to see, and shakes. It stays where
/// it is when the vessel is turned onto a dock.
class CameraZoomRig final : public Component {
public:
    /// After the vessel.
    static constexpr int UpdateOrder = 100;
    FIELDS(Component, Vessel, MainCamera, SecondCamera, ScaledChild, StatusAnimator, FollowSpeed, ZoomSpeed)

    /// The camera ends with it.
    Ref<PlayerVesselSystems> Vessel;
    Ref<Camera> MainCamera;
    Ref<Camera> SecondCamera;
    /// Keeps its size on the screen.
    Ref<Transform> ScaledChild;
    /// Shows how terror moves.
    Ref<Animator> StatusAnimator;
    // Parts of the way that are gone in a second.
    float FollowSpeed = 3;
    float ZoomSpeed = 1;

    void Detach() { GetTransform().SetParent(nullptr); }
    void Reattach() { GetTransform().SetParent(Vessel->GetTransform()); }
    /// Where the camera stands for a point, without looking far beyond the region.
    Vec3F ClampToRegion(Vec2F point) const;
    /// In units of the world, and seconds of real time.
    void Shake(float amplitude, float seconds) { StartRoutine(RunShake(amplitude, seconds)); }

    void Start() override;
    void LateUpdate() override;

private:
    Routine RunShake(float amplitude, float seconds);
    void Follow();
    float WantedSize() const;
    void SetSize(float size);

    Service<VesselHeatSupplyTicker> _ticker{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Vec2F _shakeOffset;
    /// How far it has stepped aside, so that the vessel is seen beside the main panel.
    float _aside = 0;
    float _size = 0;
    Vec3F _childScale;
};

}  // namespace vaylorn
