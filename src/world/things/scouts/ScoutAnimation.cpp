#include "world/things/scouts/ScoutAnimation.h"

#include "engine/objects/World.h"

namespace vaylorn {

void ScoutAnimation::Setup(bool isReturning, const Ref<Transform>& target) {
    _target = target;
    _animator = Get<Animator>();
    if (_animator) _animator->Play(isReturning ? ReturnState : LaunchState);
}

void ScoutAnimation::LateUpdate() {
    if (!_target) return World::Get().Destroy(Object());
    GetTransform().SetWorldPosition(_target->WorldPosition());
    if (_isFinished || (_animator && _animator->CurrentState() == RestState)) return;
    _isFinished = true;
    World::Get().Destroy(Object(), _animator ? _animator->CurrentLength() : 0);
}

}  // namespace vaylorn
