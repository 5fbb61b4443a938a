#include <benchmark/benchmark.h>
#include <gmock/gmock.h>

#include "support/Allocations.h"
#include "ui/SampleScreen.h"

namespace vaylorn {
namespace {

/// A screen with a list of fifty entries, played with the gamepad.
struct Panel : SampleScreenTest {
    Panel() : Notes(AddScreen()) {
        UseGamepad();
        Notes.Count.Set(50);
    }
    void TestBody() override {}

    static void RunFrame() { RunFrames(1, 1.0f / 60); }

    NotesPresenter& Notes;
};

/// Until it could be drawn.
void OpenPanelOf50(benchmark::State& state) {
    Panel panel;
    for (auto _ : state) {
        panel.Notes.Open();
        Layout::Update();
        state.PauseTiming();
        panel.Notes.Close();
        Panel::RunFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenPanelOf50)->Unit(benchmark::kMicrosecond);

void FrameWithPanelOf50(benchmark::State& state) {
    Panel panel;
    panel.Notes.Open();
    for (int i = 0; i < 60; ++i) Panel::RunFrame();
    const size_t before = allocations;
    for (auto _ : state) Panel::RunFrame();
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FrameWithPanelOf50)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace vaylorn
