#include "ai/creatures/Swarm.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

constexpr float pursuitWeight = 2;
/// Seconds between two nudges.
constexpr float shortestPause = 0.3f;
constexpr float longestPause = 0.5f;

}  // namespace

void SwarmSpawner::Start() {
    const Vec2F area = Get<Collider>()->Bounds().Size();
    for (int32_t i = 0; i < Count; ++i) {
        SwarmMember& member = World::Get().Instantiate(MemberPrefab, GetTransform());
        const float x = (_random->Value() - 0.5f) * area.X;
        member.GetTransform().Position = {x, (_random->Value() - 0.5f) * area.Y};
        member.Init(*this);
        _members.emplace_back(member);
    }
}

void SwarmSpawner::Update() {
    std::erase_if(_members, [](const auto& member) { return !member; });
    if (_members.empty()) return;
    Centre = AverageVelocity = {};
    for (const Ref<SwarmMember>& member : _members) {
        Centre += member->GetTransform().Position.XY();
        AverageVelocity += member->Velocity();
    }
    const auto count = static_cast<float>(_members.size());
    Centre = Centre / count;
    AverageVelocity = AverageVelocity / count;
}

void SwarmMember::Awake() { _body = Get<RigidBody>(); }

void SwarmMember::Start() { StartRoutine(Steer()); }

Vec2F SwarmMember::Steering() const {
    const float x = _random->Range(-1.0f, 1.0f);
    const Vec2F noise = Vec2F(x, _random->Range(-1.0f, 1.0f)).Normalized();
    const Vec2F place = GetTransform().Position.XY();
    const Vec2F pursuit = _swarm->Target->Position.XY() - place;
    return _swarm->Centre - place + _swarm->AverageVelocity - _body->Velocity + pursuitWeight * pursuit +
           _swarm->Jitter * noise;
}

Routine SwarmMember::Steer() {
    while (true) {
        if (_swarm) {
            const Vec2F velocity = _body->Velocity + Steering() * Time::Delta();
            const float speed = std::clamp(velocity.Length(), MinSpeed, MaxSpeed);
            _body->Velocity = velocity.Normalized() * speed;
        }
        co_yield Seconds{_random->Range(shortestPause, longestPause)};
    }
}

}  // namespace vaylorn
