#include <benchmark/benchmark.h>
#include <malloc.h>

#include <nlohmann/json.hpp>

#include "content/entities/Branch.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Quality.h"
#include "content/entities/Storylet.h"
#include "content/records/Records.h"
#include "engine/base/Json.h"

namespace vaylorn {
namespace {

template <class T>
Shared<T> Reference(int32_t id) {
    auto entity = MakeShared<T>();
    entity->Id = id;
    return entity;
}

/// As content has them: prose, references by id, a requirement and an effect here and there.
List<Shared<Storylet>> MakeStorylets(int32_t count, int32_t branchesEach) {
    const std::string sentence =
        "The lamps of the harbour burn low, and nobody says a word about the cargo. ";
    auto storylets = List<Shared<Storylet>>::Empty();
    for (int32_t i = 1; i <= count; ++i) {
        const auto storylet = Reference<Storylet>(i);
        storylet->Name = "A night in port, number " + std::to_string(i);
        storylet->Text1 = "lamp";
        storylet->Text3 = sentence + sentence + sentence;
        storylet->Root = Reference<ContentRoot>(1);
        for (int32_t j = 0; j < branchesEach; ++j) {
            const auto branch = Reference<Branch>(i * 10 + j);
            branch->Name = "Ask the harbour master";
            branch->Text2 = sentence;
            branch->Outcome2 = Reference<Storylet>(i % count + 1);
            const auto requirement = Reference<BranchRequirement>(i * 100 + j);
            requirement->Quality = Reference<Quality>(131'140);
            requirement->LowerBound = j;
            branch->Requirements.Add(requirement);
            storylet->Branches.Add(branch);
        }
        const auto effect = Reference<StoryletEffect>(i);
        effect->Quality = Reference<Quality>(132'088);
        effect->Amount = 1;
        storylet->Effects.Add(effect);
        storylets.Add(storylet);
    }
    return storylets;
}

const List<Shared<Storylet>>& Storylets() {
    static const List<Shared<Storylet>> storylets = MakeStorylets(20'000, 4);
    return storylets;
}

// Reading is to be measured, not the system's paging: freed memory is kept, a first run warms it, and freeing
// is not counted.
const bool keepsMemory = mallopt(M_TRIM_THRESHOLD, INT_MAX) && mallopt(M_TOP_PAD, 1 << 28);

template <class Make>
void MeasureMaking(benchmark::State& state, Make make) {
    make();
    for (auto _ : state) {
        auto made = std::make_unique<decltype(make())>(make());
        benchmark::DoNotOptimize(made.get());
        state.PauseTiming();
        made.reset();
        state.ResumeTiming();
    }
}

void ParseStoryletsAsJson(benchmark::State& state) {
    const std::string text = Json::Write(Storylets(), {.EnumsAsNumbers = true});
    MeasureMaking(state, [&] { return nlohmann::json::parse(text); });
    state.counters["MB"] = static_cast<double>(text.size()) / 1e6;
}
BENCHMARK(ParseStoryletsAsJson)->Unit(benchmark::kMillisecond);

void ReadStorylets(benchmark::State& state) {
    ByteWriter writer;
    WriteRecords(writer, Storylets());
    MeasureMaking(state, [&] {
        ByteReader reader(writer.Bytes());
        return ReadRecords<Storylet>(reader);
    });
    state.counters["MB"] = static_cast<double>(writer.Bytes().size()) / 1e6;
}
BENCHMARK(ReadStorylets)->Unit(benchmark::kMillisecond);

void WriteStorylets(benchmark::State& state) {
    for (auto _ : state) {
        ByteWriter writer;
        WriteRecords(writer, Storylets());
        benchmark::DoNotOptimize(writer.Bytes().data());
    }
}
BENCHMARK(WriteStorylets)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vaylorn
