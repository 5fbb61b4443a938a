#include "presentation/runtime/DistanceCullers.h"

#include <algorithm>

#include "engine/time/Time.h"
#include "presentation/runtime/ReferencePoint.h"

namespace vaylorn {

namespace {

constexpr float farthestChild = 2500;
constexpr float farthestLight = 2400;
constexpr float farthestBehaviour = 2000;
constexpr double childPeriod = 0.2;
constexpr double lightPeriod = 0.3;
constexpr size_t batchSize = 5;

bool IsFarInPlane(const Transform& transform, float limit) {
    return SquaredDistance(transform.WorldPosition().XY(), ReferencePoint::Position.XY()) > limit * limit;
}

/// The present offset; the next one wakes a frame time later within a second.
float TakeOffset(float& next) { return std::exchange(next, std::fmod(next + Time::Delta(), 1.0f)); }

std::vector<Ref<Component>> FindByKind(const GameObject& object, const std::string& kind) {
    std::vector<Ref<Component>> found = object.GetAllInChildren<Component>();
    std::erase_if(found, [&](const Ref<Component>& component) { return component->ClassName() != kind; });
    return found;
}

}  // namespace

void DistanceChildCuller::Awake() {
    Transforms = Object().GetAllInChildren<Transform>();
    _checks = Repeat(TakeOffset(NextInvokeOffset), childPeriod, [this] { Check(); });
}

void DistanceChildCuller::Check() {
    for (const Ref<Transform>& transform : Transforms) {
        if (!transform || transform == &GetTransform()) continue;
        const bool isNear = !IsFarInPlane(*transform, farthestChild);
        if (transform->Object().IsActiveSelf() != isNear) transform->Object().SetActive(isNear);
    }
}

void DistanceLightCuller::Awake() {
    Light = Get<vaylorn::Light>();
    Light->BounceIntensity = 0;
    _checks = Repeat(TakeOffset(NextInvokeOffset), lightPeriod, [this] { Check(); });
}

void DistanceLightCuller::Check() {
    const bool isFar = IsFarInPlane(GetTransform(), farthestLight);
    if (isFar == Culled) return;
    Culled = isFar;
    Light->SetEnabled(!isFar);
}

void DistanceBehaviourCuller::Awake() {
    Behaviours = FindByKind(Object(), Kind);
    for (const Ref<Component>& behaviour : Behaviours) {
        Enabled.push_back(behaviour->IsEnabled());
        Positions.push_back(behaviour->GetTransform().WorldPosition());
    }
    WindowEnd = std::min(batchSize, Behaviours.size());
}

void DistanceBehaviourCuller::Update() {
    for (size_t i = WindowStart; i < WindowEnd; ++i) {
        const float distance = (Positions[i] - ReferencePoint::Position).SquaredLength();
        const bool isNear = distance < farthestBehaviour * farthestBehaviour;
        if (isNear == Enabled[i]) continue;
        Enabled[i] = isNear;
        if (Behaviours[i]) Behaviours[i]->SetEnabled(isNear);
    }
    WindowStart = WindowEnd < Behaviours.size() ? WindowEnd : 0;
    WindowEnd = std::min(WindowStart + batchSize, Behaviours.size());
}

void ProximityActivator::Awake() {
    ReferencePoint::FindTarget();
    for (const auto& component : Object().Components()) {
        if (!Behaviour && component->ClassName() == BehaviourKind) Behaviour = *component;
    }
    const std::vector<Ref<Component>> children = FindByKind(Object(), ChildKind);
    if (!children.empty()) Child = children.front();
}

void ProximityActivator::Update() {
    const Ref<Transform>& target = ReferencePoint::Target;
    if (!target) return;
    const float distance = (GetTransform().WorldPosition() - target->WorldPosition()).SquaredLength();
    const bool isNear = SquaredRange > distance;
    if (Behaviour && Behaviour->IsEnabled() != isNear) Behaviour->SetEnabled(isNear);
    if (Child && Child->Object().IsActiveSelf() != isNear) Child->Object().SetActive(isNear);
}

}  // namespace vaylorn
