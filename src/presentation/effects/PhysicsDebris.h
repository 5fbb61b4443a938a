#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/ui/graphics/Label.h"

// A game with floating rubbish: whoever throws it at the collector has it counted.

namespace vaylorn {

/// Counts the pieces that reach it.
class DebrisCollector final : public Component {
public:
    FIELDS(Component)

    /// Pieces of a third kind only add their value.
    void AddPiece(int32_t value, int32_t kind);
    int32_t FirstKindCount() const { return _firstKindCount; }
    int32_t SecondKindCount() const { return _secondKindCount; }
    int32_t TotalValue() const { return _totalValue; }

private:
    int32_t _firstKindCount = 0;
    int32_t _secondKindCount = 0;
    int32_t _totalValue = 0;
};

/// A piece that the pointer can pick up and throw. It floats until something touches it.
class PhysicsDebrisPiece final : public Component {
public:
    FIELDS(Component, ScoreValue, Kind)

    int32_t ScoreValue = 0;
    /// 0 and 1 are counted.
    int32_t Kind = 0;

    void Grab();
    /// It falls from rest.
    void Release();

    void Update() override;
    void OnCollisionEnter(const Collision& collision) override;

private:
    void EnableGravity();

    bool _isDragged = false;
};

class CollectedCountLabels final : public Component {
public:
    FIELDS(Component, Collector, Labels)

    Ref<DebrisCollector> Collector;
    std::vector<Ref<Label>> Labels;

    void Update() override;
};

/// Tells the log in every frame in which one of the counts is at its goal.
class CollectionGoalLogger final : public Component {
public:
    FIELDS(Component, Collector, FirstKindGoal, SecondKindGoal)

    Ref<DebrisCollector> Collector;
    int32_t FirstKindGoal = 3;
    int32_t SecondKindGoal = 3;

    void Update() override;
};

}  // namespace vaylorn
