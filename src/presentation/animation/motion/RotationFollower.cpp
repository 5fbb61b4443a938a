#include "presentation/animation/motion/RotationFollower.h"

#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "presentation/MathUtilities.h"

namespace vaylorn {

void RotationFollower::Awake() { _randomPhase = static_cast<float>(GameRandom::Shared().Range(-10, 11)); }

void RotationFollower::Start() {
    GameObject& container = World::Get().Create(Object().Name + " chain");
    if (const Ref<Scene> scene = Object().GetScene()) World::Get().MoveToScene(container, *scene);
    _container = container;
    for (const Ref<Transform>& segment : Segments) {
        _heights.push_back(segment ? segment->Position.Y : 0);
        if (segment) segment->SetParent(container.GetTransform());
    }
}

void RotationFollower::Update() {
    if (DestroyRequested) {
        World::Get().Destroy(_container);
        return SetEnabled(false);
    }
    constexpr float wholeTurn = 2 * std::numbers::pi_v<float>;
    _phase = vaylorn::Repeat(_phase + PhaseSpeed * Time::Delta(), wholeTurn);
    Ref<Transform> leader = GetTransform();
    for (size_t i = 0; i < _heights.size(); ++i) {
        const Ref<Transform>& segment = Segments[i];
        if (!segment || !leader) return;
        const float wave = _phase + _randomPhase - static_cast<float>(i) * Lag;
        const float goal = i == 0 ? leader->WorldAngle() : leader->Angle + Swing * std::sin(wave);
        segment->Angle = MathUtilities::LerpAngle(segment->Angle, goal, RotationSpeed * Time::Delta());
        segment->SetWorldPosition(leader->WorldPosition() + Vec3F(leader->Up() * _heights[i]));
        leader = segment;
    }
}

void RotationFollower::SetShown(bool isShown) {
    if (_container) _container->SetActive(isShown);
}

void RotationFollower::OnDestroy() { World::Get().Destroy(_container); }

}  // namespace vaylorn
