#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/render/Camera.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Something in a scene that looks equally large however far the camera steps back.
class CameraScaledSceneObject final : public Component {
public:
    /// After the camera.
    static constexpr int UpdateOrder = 200;
    FIELDS(Component, _owner)
    CALLS(Component, UnloadOwnScene)

    /// Begins once the character stands in its place.
    void Bind() { StartRoutine(FindCamera()); }
    /// That of its owner, if it has one.
    void UnloadOwnScene();

    void Start() override;
    void LateUpdate() override;

private:
    Routine FindCamera();

    Ref<Component> _owner;

    Service<ICharacterProvider> _characters{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Ref<Camera> _camera;
};

}  // namespace vaylorn
