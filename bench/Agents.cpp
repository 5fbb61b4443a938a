#include <benchmark/benchmark.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ai/AgentTest.h"
#include "ai/agents/EffectSpawner.h"
#include "support/QuietScreens.h"

// Two hundred agents of the game's own around the player's vessel, in one place.

namespace vaylorn {
namespace {

struct Crowd : AgentTest {
    explicit Crowd(int32_t count) {
        Services.Bind<QuietScreens>().As<INoticePopup, IVesselCueSink>();
        Player.Tags = {Assets::Load<ActorTag>("data/agents/tags/Player")};
        World::Get().Destroy(Place.GetTransform().Parent()->Object());
        World::Get().Instantiate(*Assets::Load<GameObject>("prefabs/agents/Waypoints"));
        MovePlayerTo({0, 300});
        IAgentSpawner& spawner = Services.Resolve<IAgentSpawner>();
        for (int32_t i = 0; i < count; ++i) {
            const auto number = static_cast<float>(i);
            const std::string kind = i % 2 == 0 ? "Hunter" : "Trader";
            const Vec2F place = Vec2F::FromAngle(number * 137.5f, 400 + std::sqrt(number) * 130);
            spawner.SpawnObject(Assets::Load<GameObject>("prefabs/agents/" + kind), place);
        }
        Sail(0.2f);
    }
    void TestBody() override {}
};

void AgentsInOnePlace(benchmark::State& state) {
    const Crowd crowd(static_cast<int32_t>(state.range(0)));
    for (auto _ : state) FrameLoop::Get().RunFrame(Time::FixedDelta());
}
BENCHMARK(AgentsInOnePlace)->Arg(20)->Arg(200)->Arg(1000)->Iterations(250)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vaylorn
