#include "ai/creatures/SchoolCreature.h"

#include "engine/base/Random.h"

namespace vaylorn {

namespace {

constexpr float slowestPart = 0.6f;
constexpr float smallestSize = 0.8f;
constexpr float largestSize = 1.2f;
/// Within the school.
constexpr int32_t behind = 0, between = 1, inFront = 2;

Vec2F RandomOffset(float range) {
    GameRandom& random = GameRandom::Shared();
    const float x = random.Range(-range, range);
    return {x, random.Range(-range, range)};
}

}  // namespace

float SchoolCreature::MinSpeed() const { return slowestPart * MaxSpeed; }

void SchoolCreature::Awake() {
    SetOrder(between);
    _baseScale = GameRandom::Shared().Range(MinScale, MaxScale);
    GetTransform().Scale = {_baseScale, _baseScale, 1};
}

void SchoolCreature::SetOrder(int32_t order) {
    if (const Ref<SortingGroup> group = Get<SortingGroup>()) group->SortingOrder = order;
}

void SchoolCreature::Start() {
    for (const Ref<SpriteRenderer>& renderer : TintedRenderers) {
        if (renderer) renderer->Tint = Lerp(TintA, TintB, GameRandom::Shared().Value());
    }
}

void SchoolCreature::Update() {
    if (_scatterTimeLeft > 0) {
        _targetOffset = _currentOffset = RandomOffset(_scatterSpread);
        _scatterTimeLeft -= Time::Delta();
    }
    _wanderTimeLeft -= Time::Delta();
    if (_wanderTimeLeft > 0) return;
    _wanderTimeLeft = GameRandom::Shared().Range(0.5f, 1.5f) * Interval;
    Wander();
}

void SchoolCreature::Wander() {
    if (IsAsleep) {
        _speed = MaxSpeed;
        _targetOffset = Vec2F::Zero;
        _sizeFactor = 1;
    } else if (_scatterTimeLeft <= 0) {
        _speed = GameRandom::Shared().Range(MinSpeed(), MaxSpeed);
        _targetOffset = RandomOffset(WanderRadius);
        _sizeFactor = GameRandom::Shared().Range(smallestSize, largestSize);
        SetOrder(_sizeFactor > 1 ? inFront : behind);
    }
}

void SchoolCreature::Steer(Vec2F pointOfInterest) {
    IsAsleep = false;
    if (!Centre) return;
    Transform& own = GetTransform();
    const Vec2F goal = Centre->WorldPosition().XY() + _currentOffset;
    const Vec2F place = MoveTowards(own.WorldPosition().XY(), goal, Time::Delta() * _speed);
    own.SetWorldPosition(place);
    const bool looksAtGoal =
        Approximately(pointOfInterest, Vec2F::Zero) || Distance(place, goal) > LookDistance;
    const Vec2F way = (looksAtGoal ? goal : pointOfInterest) - place;
    own.SetRight(Lerp(own.Right(), way, Time::Delta() * TurnRate));
    _currentOffset = Lerp(_currentOffset, _targetOffset, Time::Delta());
    const float size = Lerp(own.Scale.X, _baseScale * _sizeFactor, Time::Delta());
    own.Scale = {size, size, 1};
}

void SchoolCreature::Scatter(float spread, float seconds) {
    _scatterSpread = spread;
    _scatterTimeLeft = seconds;
}

}  // namespace vaylorn
