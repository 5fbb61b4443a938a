#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdlib>
#include <new>
#include <random>

#include "content/entities/Storylet.h"
#include "rules/session/SessionStateModel.h"
#include "support/Content.h"

// The draw of a storylet tests all of them against the character: it must cost little more than looking the
// qualities up, and must not allocate.

namespace {

std::atomic<int64_t> allocations = 0;

}  // namespace

[[gnu::noinline]] void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace vaylorn {
namespace {

constexpr int32_t qualityCount = 1000;
constexpr int32_t heldCount = 300;
constexpr int32_t storyletCount = 10'000;
constexpr int32_t requirementsEach = 5;

struct Sample {
    Sample() {
        for (int32_t id = 1; id <= qualityCount; ++id) Qualities.push_back(MakeQuality(131'000 + id));
        for (int32_t i = 0; i < heldCount; ++i) {
            const Shared<Quality>& quality = Qualities[static_cast<size_t>(i * 3)];
            const Shared<CharacterQuality> held = NewForQuality<CharacterQuality>(quality);
            held->Amount = 5;
            Ida.Qualities.Add(held);
            Table[quality->Id] = held;
        }
        Ida.HasAtLeast(Qualities[0], 1);  // makes its table
        // All storylets ask for what is held, and pass: nothing ends a test early.
        std::mt19937 random(1);
        for (int32_t i = 0; i < storyletCount; ++i) {
            Storylets.push_back(MakeShared<Storylet>(i + 1));
            Storylets.back()->Requirements = List<Shared<StoryletRequirement>>::Empty();
            for (int32_t j = 0; j < requirementsEach; ++j) {
                const auto requirement = MakeShared<StoryletRequirement>();
                requirement->Quality = Qualities[random() % heldCount * 3];
                requirement->LowerBound = 3;
                Storylets.back()->Requirements.Add(requirement);
            }
        }
    }
    std::vector<Shared<Quality>> Qualities;
    std::vector<Shared<Storylet>> Storylets;
    SessionStateModel Ida;
    std::unordered_map<int32_t, Shared<CharacterQuality>> Table;
};

Sample& TheSample() {
    static Sample sample;
    return sample;
}

template <class Test>
void ForEachStorylet(benchmark::State& state, Test test) {
    Sample& sample = TheSample();
    const int64_t before = allocations;
    for (auto _ : state) {
        int64_t passed = 0;
        for (const auto& storylet : sample.Storylets) passed += test(sample, *storylet);
        if (passed != storyletCount) state.SkipWithError("a storylet was refused");
        benchmark::DoNotOptimize(passed);
    }
    state.counters["allocations"] = static_cast<double>(allocations - before);
}

void TestRequirements(benchmark::State& state) {
    ForEachStorylet(state, [](const Sample& sample, const Storylet& storylet) {
        return EnumerableExtensions::AllMatchOrEmpty(storylet.Requirements, &sample.Ida);
    });
}
BENCHMARK(TestRequirements)->Unit(benchmark::kMicrosecond);

/// What the above cannot do without.
void LookQualitiesUp(benchmark::State& state) {
    ForEachStorylet(state, [](const Sample& sample, const Storylet& storylet) {
        return std::all_of(storylet.Requirements.begin(), storylet.Requirements.end(),
                           [&](const auto& requirement) {
                               return sample.Table.find(requirement->Quality->Id)->second->Amount >= 3;
                           });
    });
}
BENCHMARK(LookQualitiesUp)->Unit(benchmark::kMicrosecond);

/// Highest levels may be expressions, and every question about such a level evaluates one.
void EvaluateExpression(benchmark::State& state) {
    const Sample& sample = TheSample();
    const std::optional<std::string> text = "[held:131001] * 2 + if([held:131004] > 3, 10, 0)";
    for (auto _ : state) benchmark::DoNotOptimize(NarrativeRuleEvaluator::Evaluate(&sample.Ida, text));
}
BENCHMARK(EvaluateExpression);

}  // namespace
}  // namespace vaylorn
