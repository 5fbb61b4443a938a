#include <benchmark/benchmark.h>
#include <gtest/gtest.h>

#include "ai/ActorTest.h"
#include "ai/weapons/AgentWeapon.h"
#include "world/shots/ProjectileMotion.h"

// A sea with a thousand boats, and a thousand shots in the air.

namespace vaylorn {
namespace {

constexpr int32_t crowd = 1000;

struct Sea : ActorTest {
    explicit Sea(int32_t boats) {
        for (int32_t i = 0; i < boats; ++i) {
            const auto number = static_cast<float>(i);
            Boat& boat = MakeBoat(Vec2F::FromAngle(number * 137.5f, std::sqrt(number) * 100), tags::Agent);
            boat.AiSteered = true;
            boat.SetInput(i % 2 == 0 ? 1 : -1, 5);
        }
        Sail(0.1f);
    }
    void TestBody() override {}

    void Shoot(float homingStrength) {
        Boat& boat = MakeBoat({0, -100000});
        auto& weapon = World::Get().Create("gun", boat.GetTransform()).Add<AgentWeapon>();
        weapon.ProjectilePrefab = Assets::Find<Prefab>("prefabs/shots/Shell")->Root().Get<ProjectileMotion>();
        weapon.Muzzle = weapon;
        weapon.ProjectileCount = crowd;
        weapon.ProjectileSpeed = 1;
        weapon.Range = 1000000;
        weapon.HomingStrength = homingStrength;
        weapon.HomingRadius = 400;
        weapon.HomingAngle = 45;
        boat.PrimaryWeapon = weapon;
        boat.FirePrimary();
        int32_t number = 0;
        for (const auto& shot : World::Get().FindAll<ProjectileMotion>()) {
            shot->GetTransform().Position = {static_cast<float>(number % 32) * 100,
                                             static_cast<float>(number / 32) * 100};
            ++number;
        }
    }
};

void Step(benchmark::State& state) {
    for (auto _ : state) FrameLoop::Get().RunFrame(Time::FixedDelta());
}

void ThousandBoats(benchmark::State& state) {
    const Sea sea(crowd);
    Step(state);
}
BENCHMARK(ThousandBoats)->Unit(benchmark::kMillisecond);

void ThousandShots(benchmark::State& state) {
    Sea sea(0);
    sea.Shoot(static_cast<float>(state.range(0)));
    Step(state);
}
BENCHMARK(ThousandShots)->Arg(0)->Arg(100)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vaylorn
