#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Time.h"

// A closed square in which round bodies drift, bounce off the walls and bump into each other.

namespace vaylorn {
namespace {

constexpr float unitsPerMetre = 64;
constexpr float bodyRadius = 20;
constexpr float halfWidth = 1500;
constexpr float step = 0.02f;

struct Start {
    Vec2F Position;
    Vec2F Velocity;
};

Start StartOf(int64_t index, int64_t count) {
    const auto row = static_cast<int64_t>(std::ceil(std::sqrt(static_cast<double>(count))));
    const float gap = halfWidth * 1.9f / static_cast<float>(row);
    const Vec2F place{static_cast<float>(index % row) * gap, static_cast<float>(index / row) * gap};
    return {place - Vec2F{halfWidth, halfWidth} * 0.93f,
            Vec2F::FromAngle(static_cast<float>(index) * 137.5f, 250)};
}

void BareBox2D(benchmark::State& state) {
    b2World world({0, 0});
    const auto metres = [](Vec2F units) { return b2Vec2(units.X / unitsPerMetre, units.Y / unitsPerMetre); };
    b2BodyDef definition;
    for (const float angle : {0.0f, 90.0f, 180.0f, 270.0f}) {
        const Vec2F middle = Vec2F::FromAngle(angle, halfWidth);
        definition.position = metres(middle);
        definition.angle = angle * DegreesToRadians;
        b2PolygonShape wall;
        wall.SetAsBox(20 / unitsPerMetre, halfWidth / unitsPerMetre);
        b2FixtureDef fixture;
        fixture.shape = &wall;
        fixture.friction = 0;
        fixture.restitution = 1;
        fixture.restitutionThreshold = 0.05f;
        world.CreateBody(&definition)->CreateFixture(&fixture);
    }
    definition = {};
    definition.type = b2_dynamicBody;
    for (int64_t i = 0; i < state.range(0); ++i) {
        const Start start = StartOf(i, state.range(0));
        definition.position = metres(start.Position);
        definition.linearVelocity = metres(start.Velocity);
        b2CircleShape circle;
        circle.m_radius = bodyRadius / unitsPerMetre;
        b2FixtureDef fixture;
        fixture.shape = &circle;
        fixture.friction = 0;
        fixture.restitution = 1;
        fixture.restitutionThreshold = 0.05f;
        fixture.density = 1;
        world.CreateBody(&definition)->CreateFixture(&fixture);
    }
    for (auto _ : state) world.Step(step, 8, 3);
    state.counters["contacts"] = world.GetContactCount();
}
BENCHMARK(BareBox2D)->Arg(500);

void MakeScene(int64_t bodies) {
    PhysicsMaterial& rubber =
        *Assets::Add("materials/Rubber", std::make_unique<PhysicsMaterial>()).As<PhysicsMaterial>();
    rubber.Friction = 0;
    rubber.Bounce = 1;
    World& world = World::Get();
    for (const float angle : {0.0f, 90.0f, 180.0f, 270.0f}) {
        GameObject& wall = world.Create("wall");
        wall.GetTransform().Position = Vec2F::FromAngle(angle, halfWidth);
        wall.GetTransform().Angle = angle;
        auto& box = wall.Add<BoxCollider>();
        box.Size = {40, halfWidth * 2};
        box.Material = rubber;
    }
    for (int64_t i = 0; i < bodies; ++i) {
        const Start start = StartOf(i, bodies);
        GameObject& object = world.Create("body");
        object.GetTransform().Position = start.Position;
        object.Add<RigidBody>().Velocity = start.Velocity;
        auto& circle = object.Add<CircleCollider>();
        circle.Radius = bodyRadius;
        circle.Material = rubber;
    }
}

void Clear() {
    World::Get().Clear();
    Assets::Clear();
    Time::Reset();
}

void OurLayer(benchmark::State& state) {
    MakeScene(state.range(0));
    Subject<>& physics = FrameLoop::Get().During(FramePhase::Physics);
    for (auto _ : state) physics.Send();
    Clear();
}
BENCHMARK(OurLayer)->Arg(500);

void AddCircles(int64_t count, float radius, bool areTriggers) {
    for (int64_t i = 0; i < count; ++i) {
        const auto number = static_cast<float>(i);
        GameObject& object = World::Get().Create("circle");
        object.GetTransform().Position = Vec2F::FromAngle(number * 137.5f, std::sqrt(number) * 80);
        auto& circle = object.Add<CircleCollider>();
        circle.Radius = radius;
        circle.IsTrigger = areTriggers;
    }
}

/// What an agent pays to look ahead; the arguments are bodies and rocks.
void CircleCast(benchmark::State& state) {
    MakeScene(state.range(0));
    AddCircles(state.range(1), 10, false);
    float angle = 0;
    for (auto _ : state) {
        angle += 10;
        benchmark::DoNotOptimize(Physics::CircleCastAll({}, 40, Vec2F::FromAngle(angle), 400));
    }
    Clear();
}
BENCHMARK(CircleCast)->Args({50, 150})->Args({500, 300});

/// A step with bodies in and out of triggers that stand still.
void Triggers(benchmark::State& state) {
    MakeScene(state.range(0));
    AddCircles(state.range(1), 150, true);
    Subject<>& physics = FrameLoop::Get().During(FramePhase::Physics);
    for (auto _ : state) physics.Send();
    Clear();
}
BENCHMARK(Triggers)->Args({50, 0})->Args({50, 150})->Args({500, 300});

}  // namespace
}  // namespace vaylorn
