#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdlib>
#include <new>
#include <random>

#include "content/entities/Storylet.h"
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

/// Looks its qualities up in a table, as the running character does.
class TableCharacter : public Character {
public:
    std::unordered_map<Shared<Quality>, Shared<CharacterQuality>> Table;

protected:
    CharacterQuality* FindEntry(const Shared<Quality>& quality) const override {
        const auto found = Table.find(quality);
        return found == Table.end() ? nullptr : found->second.TryGet();
    }
};

struct World {
    World() {
        for (int32_t id = 1; id <= qualityCount; ++id) Qualities.push_back(MakeQuality(131'000 + id));
        for (int32_t i = 0; i < heldCount; ++i) {
            const Shared<Quality>& quality = Qualities[static_cast<size_t>(i * 3)];
            Ida.Table[quality] = Hold(Ida, quality, 5);
        }
        // Storylets refer to qualities that they hold, and all of them pass: nothing ends a test early.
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
    TableCharacter Ida;
};

World& TheWorld() {
    static World world;
    return world;
}

template <class Test>
void ForEachStorylet(benchmark::State& state, Test test) {
    World& world = TheWorld();
    const int64_t before = allocations;
    for (auto _ : state) {
        int64_t passed = 0;
        for (const auto& storylet : world.Storylets) passed += test(world, *storylet);
        if (passed != storyletCount) state.SkipWithError("a storylet was refused");
        benchmark::DoNotOptimize(passed);
    }
    state.counters["allocations"] = static_cast<double>(allocations - before);
}

void TestRequirements(benchmark::State& state) {
    ForEachStorylet(state, [](const World& world, const Storylet& storylet) {
        return EnumerableExtensions::AllMatchOrEmpty(storylet.Requirements, &world.Ida);
    });
}
BENCHMARK(TestRequirements)->Unit(benchmark::kMicrosecond);

/// What the above cannot do without.
void LookQualitiesUp(benchmark::State& state) {
    ForEachStorylet(state, [](const World& world, const Storylet& storylet) {
        return std::all_of(storylet.Requirements.begin(), storylet.Requirements.end(),
                           [&](const auto& requirement) {
                               return world.Ida.Table.find(requirement->Quality)->second->Amount >= 3;
                           });
    });
}
BENCHMARK(LookQualitiesUp)->Unit(benchmark::kMicrosecond);

/// Highest levels may be expressions, and every question about such a level evaluates one.
void EvaluateExpression(benchmark::State& state) {
    const World& world = TheWorld();
    const std::optional<std::string> text = "[held:131001] * 2 + if([held:131004] > 3, 10, 0)";
    for (auto _ : state) benchmark::DoNotOptimize(NarrativeRuleEvaluator::Evaluate(&world.Ida, text));
}
BENCHMARK(EvaluateExpression);

}  // namespace
}  // namespace vaylorn
