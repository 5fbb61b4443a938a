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

    void Construct(ICharacterProvider& characters, IGameConfiguration& configuration, IGameState& state) {
        _characters = &characters;
        _configuration = &configuration;
        _state = &state;
    }

    /// Begins once the character stands in its place.
    void Bind() { StartRoutine(FindCamera()); }
    /// That of its owner, if it has one.
    void UnloadOwnScene();

    void Start() override;
    void LateUpdate() override;

private:
    Routine FindCamera();

    Ref<Component> _owner;

    ICharacterProvider* _characters = nullptr;
    IGameConfiguration* _configuration = nullptr;
    IGameState* _state = nullptr;
    Ref<Camera> _camera;
};

}  // namespace vaylorn
