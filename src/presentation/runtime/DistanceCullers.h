#pragma once

#include "engine/reactive/Subscription.h"
#include "engine/render/Light.h"

namespace vaylorn {

// Components that switch off what is far from the reference point, and on again what comes near. They touch
// only what has to change.

/// Child objects, by their distance in the plane.
class DistanceChildCuller final : public Component {
public:
    FIELDS(Component)

    /// When the next one that wakes begins to check, so that those of one frame take turns.
    static inline float NextInvokeOffset = 0;

    /// Of this object and all that were active below it when it woke.
    std::vector<Ref<Transform>> Transforms;

    void Awake() override;

private:
    void Check();

    Subscription _checks;
};

/// The light beside it, by its distance in the plane.
class DistanceLightCuller final : public Component {
public:
    FIELDS(Component)

    static inline float NextInvokeOffset = 0;

    Ref<vaylorn::Light> Light;
    bool Culled = false;

    void Awake() override;

private:
    void Check();

    Subscription _checks;
};

/// The components of one class on this object and below, a few in each frame. For objects that don't move.
class DistanceBehaviourCuller final : public Component {
public:
    FIELDS(Component, Kind)

    /// The class.
    std::string Kind;
    std::vector<Ref<Component>> Behaviours;
    /// As last set or seen.
    std::vector<bool> Enabled;
    std::vector<Vec3F> Positions;
    /// The next batch.
    size_t WindowStart = 0;
    size_t WindowEnd = 0;

    void Awake() override;
    void Update() override;
};

/// A component beside it, and the object of another one on this object or below.
class ProximityActivator final : public Component {
public:
    FIELDS(Component, SquaredRange, BehaviourKind, ChildKind)

    float SquaredRange = 1500 * 1500;
    /// Their classes; none for those that are not wanted.
    std::string BehaviourKind;
    std::string ChildKind;
    Ref<Component> Behaviour;
    Ref<Component> Child;

    void Awake() override;
    void Update() override;
};

}  // namespace vaylorn
