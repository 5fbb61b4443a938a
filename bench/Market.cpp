// A stall of 200 goods: the frame in which it opens, and that of one step of an amount. Run from the
// project's root.
#include <benchmark/benchmark.h>

#include "ui/port/PortTest.h"
#include "ui/port/market/MarketScreenPresenter.h"

namespace vaylorn {
namespace {

struct LargeStall final : PortTest {
    LargeStall() {
        Enter(Home);
        Stall->Offers = List<Shared<MarketOffer>>::Empty();
        const auto& models = Services.Resolve<ITradeRules>().GetStalls(Home)[0]->Offers;
        for (size_t i = 0; i < 200; ++i)
            Stall->Offers.Add(MakeShared<MarketOffer>(*models[i % models.Count()]));
    }
    void TestBody() override {}

    MarketScreenPresenter& Market() { return Services.Resolve<MarketScreenPresenter>(); }
    using PortTest::RunFrames;

    Shared<MarketStall> Stall = MakeShared<MarketStall>();
};

void OpenStall(benchmark::State& state) {
    LargeStall port;
    for (auto _ : state) {
        port.Market().Open(port.Stall);
        port.RunFrames();
        state.PauseTiming();
        port.Market().CloseQuietly();
        port.RunFrames(2);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenStall)->Unit(benchmark::kMillisecond)->Iterations(10);

void StepAmount(benchmark::State& state) {
    LargeStall port;
    port.Market().Open(port.Stall);
    port.RunFrames(60);
    const Ref<Button> more =
        World::Get().FindAll<QuantityStepper>().at(0)->GetTransform().FindChild("More")->Get<Button>();
    for (auto _ : state) {
        more->Click();
        port.RunFrames();
    }
}
BENCHMARK(StepAmount)->Unit(benchmark::kMillisecond)->Iterations(50);

}  // namespace
}  // namespace vaylorn
