#include <benchmark/benchmark.h>

#include "engine/objects/World.h"
#include "engine/reactive/ReactiveProperty.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"
#include "support/Allocations.h"

namespace vaylorn {
namespace {

class Idle : public Component {};
class Busy : public Component {
public:
    void Update() override { benchmark::DoNotOptimize(++Count); }
    int64_t Count = 0;
};

void Reset() {
    World::Get().Clear();
    StopAllRoutines();
    ResetTimers();
    Time::Reset();
}

/// 50,000 components, of which 1,000 override `Update`, against 1,000 virtual calls.
void SteadyFrame(benchmark::State& state) {
    for (int i = 0; i < 50'000; ++i) {
        GameObject& object = World::Get().Create("object");
        i % 50 == 0 ? static_cast<Component&>(object.Add<Busy>()) : object.Add<Idle>();
    }
    FrameLoop::Get().RunFrame(0.016f);
    const size_t before = allocations;
    for (auto _ : state) FrameLoop::Get().RunFrame(0.016f);
    state.counters["allocations"] = static_cast<double>(allocations - before);
    Reset();
}
BENCHMARK(SteadyFrame);

void VirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<Component>> components;
    for (int i = 0; i < 1'000; ++i) components.push_back(std::make_unique<Busy>());
    for (auto _ : state) {
        for (const auto& component : components) component->Update();
    }
}
BENCHMARK(VirtualCalls);

void Objects(benchmark::State& state) {
    for (auto _ : state) {
        Transform& parent = World::Get().Create("parent").GetTransform();
        for (int64_t i = 0; i < state.range(0); ++i) World::Get().Create("object", parent).Add<Busy>();
        FrameLoop::Get().RunFrame(0.016f);
        for (const Ref<Transform>& child : parent.Children()) World::Get().Destroy(child->Object());
        FrameLoop::Get().RunFrame(0.016f);
        Reset();
    }
}
BENCHMARK(Objects)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);

Routine Wait() {
    while (true) co_yield NextFrame();
}

void Routines(benchmark::State& state) {
    for (int64_t i = 0; i < state.range(0); ++i) RunRoutine(Wait());
    for (auto _ : state) FrameLoop::Get().RunFrame(0.016f);
    Reset();
}
BENCHMARK(Routines)->Arg(1'000)->Arg(10'000);

void Subscribers(benchmark::State& state) {
    ReactiveProperty<int> number;
    std::vector<Subscription> subscriptions;
    int64_t sum = 0;
    for (int64_t i = 0; i < state.range(0); ++i) {
        subscriptions.push_back(number.Subscribe([&sum](int value) { sum += value; }));
    }
    int value = 0;
    for (auto _ : state) number.Set(++value);
}
BENCHMARK(Subscribers)->Arg(1'000)->Arg(10'000);

}  // namespace
}  // namespace vaylorn
