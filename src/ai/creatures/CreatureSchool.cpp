#include "ai/creatures/CreatureSchool.h"

#include "engine/base/Random.h"
#include "engine/objects/World.h"

namespace vaylorn {

namespace {

constexpr float scatterSpread = 200;
constexpr float scatterSeconds = 0.2f;
constexpr double secondsBetweenReplacements = 0.005;

}  // namespace

void CreatureSchool::Start() {
    _agent = Get<IAgent>();
    if (!Template || !Centre) return;
    const GameObject& container = World::Get().Create(Template->Name + " school");
    // Keeps the size that it has in the world: a wide school isn't one of large creatures.
    container.GetTransform().SetParent(GetTransform());
    for (int32_t i = 0; i < Count; ++i) {
        const Vec2F place = Centre->WorldPosition().XY() + GameRandom::Shared().InCircle(Radius);
        GameObject& copy = World::Get().Instantiate(*Template, container.GetTransform());
        copy.GetTransform().SetWorldPosition(place);
        copy.GetTransform().SetWorldAngle(0);
        _animations.push_back(copy.Get<SpriteFrameAnimation>());
        _creatures.push_back(copy.Get<SchoolCreature>());
        if (!_creatures.back()) continue;
        _creatures.back()->Centre = Centre;
        _creatures.back()->WanderRadius = Radius;
    }
    if (Template->IsActive()) World::Get().Destroy(*Template);
}

void CreatureSchool::Update() {
    if (_state->IsScreenOpen || !_vessels->VesselTransform()) return;
    if (_agent && _agent->IsAsleep()) return FallAsleep();
    if (std::exchange(_isAsleep, false)) _areAnimationsPaused = true;
    if (_areAnimationsPaused) ResumeAnimations();
    const Vec2F interest = PointOfInterest ? PointOfInterest->WorldPosition().XY() : Vec2F::Zero;
    for (const Ref<SchoolCreature>& creature : _creatures) {
        if (creature) creature->Steer(interest);
    }
}

void CreatureSchool::FallAsleep() {
    if (std::exchange(_isAsleep, true)) return;
    for (const Ref<SchoolCreature>& creature : _creatures) {
        if (creature) creature->IsAsleep = true;
    }
}

void CreatureSchool::ResumeAnimations() {
    // One that isn't active yet is tried again in the next frame.
    _areAnimationsPaused = !std::all_of(_animations.begin(), _animations.end(), [](const auto& animation) {
        return !animation || animation->SetPaused(false);
    });
}

void CreatureSchool::ScatterAll() {
    for (const Ref<SchoolCreature>& creature : _creatures) {
        if (creature) creature->Scatter(scatterSpread, scatterSeconds);
    }
}

Routine CreatureSchool::Replace() {
    while (!_creatures.empty()) {
        const Ref<SchoolCreature> creature = _creatures.back();
        _creatures.pop_back();
        _animations.pop_back();
        if (!creature || !ReplacementTemplate) continue;
        GameObject& copy = World::Get().Instantiate(*ReplacementTemplate, GetTransform());
        copy.GetTransform().SetWorldPosition(creature->GetTransform().WorldPosition());
        copy.GetTransform().SetWorldAngle(0);
        World::Get().Destroy(creature->Object());
        co_yield Seconds{secondsBetweenReplacements};
    }
}

}  // namespace vaylorn
