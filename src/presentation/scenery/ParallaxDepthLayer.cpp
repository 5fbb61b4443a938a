#include "presentation/scenery/ParallaxDepthLayer.h"

#include "engine/objects/World.h"
#include "engine/render/Renderer.h"
#include "presentation/runtime/ReferencePoint.h"

namespace vaylorn {

void ParallaxDepthLayer::Awake() {
    if (SortingLayerName.empty()) return;
    for (const Ref<Renderer>& renderer : Object().GetAllInChildren<Renderer>(true)) {
        renderer->SortingLayer = SortingLayerName;
    }
}

void ParallaxDepthLayer::Refresh() {
    if (!IsEnabled()) return;
    _origin = GetTransform().WorldPosition();
    Apply(_settings->IsParallaxOn());
}

void ParallaxDepthLayer::SetOrigin(float x, float y) {
    _origin = {x, y, GetTransform().WorldPosition().Z};
    Apply(_settings->IsParallaxOn());
}

void ParallaxDepthLayer::Apply(bool isScalingOn) {
    if (!IsEnabled()) return;
    if (Depth >= 1) return Log::Write({LogKind::Warning, "a layer this deep has no size left", Describe()});
    if (Depth == 0) World::Get().Destroy(*this);
    _isScalingOn = isScalingOn;
    const float shrinking = isScalingOn ? 1 - Depth : 1;
    GetTransform().Scale = {shrinking, shrinking, shrinking};
    for (const Ref<Transform>& child : GetTransform().Children()) child->Scale *= _shrinking / shrinking;
    _shrinking = shrinking;
    _isInitialised = true;
}

void ParallaxDepthLayer::ApplyToAll(bool isScalingOn) {
    for (const auto& layer : World::Get().FindAll<ParallaxDepthLayer>(true)) layer->Apply(isScalingOn);
}

void ParallaxDepthLayer::Update() {
    if (_state->IsSceneTransitionActive || !ReferencePoint::Target || !_isInitialised) return;
    const Vec2F away = (ReferencePoint::Position - _origin).XY();
    GetTransform().SetWorldPosition(_origin + Vec3F(away * (_isScalingOn ? Depth : 0)));
}

}  // namespace vaylorn
