#include <benchmark/benchmark.h>

#include "ai/agents/AgentController.h"
#include "support/Allocations.h"
#include "support/GameTest.h"

// The logic of whole frames of the real game. Run it from the project's root.

namespace vaylorn {
namespace {

/// A new game, played up to where the steps lead.
struct Voyage : GameTest {
    explicit Voyage(const std::string& steps) {
        Log::SetPrinting(false);
        GameRandom::Shared().Seed(1);
        StartGame();
        PlayVoyage("play @to-sea\ngrant Hull 10000\n" + steps);
    }
    void TestBody() override {}
};

void Frames(benchmark::State& state, const std::string& steps) {
    const int errors = Log::ErrorCount();
    const Voyage voyage(steps);
    if (Log::ErrorCount() > errors) return state.SkipWithError("the way there failed");
    size_t quietFrames = 0;
    const size_t before = allocations;
    for (auto _ : state) {
        const size_t atStart = allocations;
        FrameLoop::Get().RunFrame(1.0f / 60);
        quietFrames += allocations == atStart;
    }
    if (Time::Scale() == 0) state.SkipWithError("something stopped the game");
    const auto frames = static_cast<double>(state.iterations());
    state.counters["allocations"] = static_cast<double>(allocations - before) / frames;
    state.counters["percent without"] = 100 * static_cast<double>(quietFrames) / frames;
    state.counters["agents"] = static_cast<double>(World::Get().FindAll<AgentController>().size());
}
BENCHMARK_CAPTURE(Frames, UnderWay, "move 55350 -70500 180\ndown W\nframes 300\n")
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Frames, OffThePort, "frames 1200\n")->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Frames, InAFight,
                  "play @gate-at-home\nplay @to-the-slack\nmove Toll/Station 0 -3000\n"
                  "wait 3000 thing Gunboat/Hull\nmove Gunboat/Hull 0 -450\ndown Space\n"
                  "wait 900 quality Hostile Company = 1\n")
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vaylorn
