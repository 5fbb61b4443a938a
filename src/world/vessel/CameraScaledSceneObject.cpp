#include "world/vessel/CameraScaledSceneObject.h"

#include "engine/objects/World.h"
#include "presentation/TransformFollower.h"

namespace vaylorn {

void CameraScaledSceneObject::Start() {
    if (!_state->IsStandaloneScene) Bind();
}

Routine CameraScaledSceneObject::FindCamera() {
    while (_characters->Current() && _characters->Current()->ResumeAtMarker) co_yield NextFrame();
    _camera = Camera::Main();
    IDepthLayer::RefreshAllBelow(Object());
}

void CameraScaledSceneObject::UnloadOwnScene() {
    const Ref<Component> owner = std::exchange(_owner, nullptr);
    if (owner) World::Get().UnloadScene(owner->Object().GetScene());
}

void CameraScaledSceneObject::LateUpdate() {
    if (!_camera) return;
    const float scale = _camera->OrthographicSize / _configuration->CameraBaseSize;
    GetTransform().Scale = {scale, scale, 1};
}

}  // namespace vaylorn
