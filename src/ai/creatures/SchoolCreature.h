#pragma once

#include "engine/render/SpriteRenderer.h"

namespace vaylorn {

/// One of many small creatures that mill around a point, near to each other and yet each on its own way.
class SchoolCreature final : public Component {
public:
    FIELDS(Component, MaxSpeed, TurnRate, LookDistance, Interval, MinScale, MaxScale, TintedRenderers, TintA,
           TintB)

    /// Units a second.
    float MaxSpeed = 0;
    float TurnRate = 0.05f;
    /// As close to its goal it looks at the point of interest.
    float LookDistance = 50;
    /// Seconds between two changes of its mind, on average.
    float Interval = 1;
    float MinScale = 1;
    float MaxScale = 1;
    /// They get a colour between the two.
    std::vector<Ref<SpriteRenderer>> TintedRenderers;
    Colour TintA;
    Colour TintB;

    // Given by the school.
    Ref<Transform> Centre;
    float WanderRadius = 0;
    /// It comes back to the centre and stays there.
    bool IsAsleep = false;

    float MinSpeed() const;
    /// In every frame in which the school moves; a point of interest at the origin is none.
    void Steer(Vec2F pointOfInterest);
    /// Throws it about for some time.
    void Scatter(float spread, float seconds);

    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void Wander();
    void SetOrder(int32_t order);

    float _speed = 0;
    Vec2F _targetOffset;
    Vec2F _currentOffset;
    float _baseScale = 1;
    float _sizeFactor = 1;
    float _wanderTimeLeft = 0;
    float _scatterTimeLeft = 0;
    float _scatterSpread = 0;
};

}  // namespace vaylorn
