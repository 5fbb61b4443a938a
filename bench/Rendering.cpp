#include <benchmark/benchmark.h>

#include "engine/objects/Prefab.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/FrameMemory.h"
#include "engine/render/MemoryPainter.h"
#include "engine/render/Rendering.h"
#include "engine/render/SpriteRenderer.h"

namespace vaylorn {
namespace {

/// Takes everything and paints nothing: what is left is the work of finding and ordering it.
class IdlePainter final : public Painter {
public:
    Vec2F TargetSize() const override { return {1280, 720}; }
    void DrawTriangles(const Texture*, std::span<const Vertex> vertices, std::span<const int32_t>,
                       BlendMode) override {
        benchmark::DoNotOptimize(vertices.data());
    }
    void PushClip(const RectF&) override {}
    void PopClip() override {}
};

struct Fleet {
    explicit Fleet(int32_t count) : Eye(World::Get().Create("eye").Add<Camera>()) {
        RegisterObjectTypes();
        RegisterRenderTypes();
        std::ranges::fill(Hull.Bytes(), uint8_t{200});
        for (int32_t i = 0; i < count; ++i) {
            GameObject& ship = World::Get().Create("ship");
            ship.GetTransform().Position = {static_cast<float>(i % 100 * 12),
                                            static_cast<float>(i / 100 * 7)};
            ship.GetTransform().Angle = static_cast<float>(i);
            GameObject& hull = World::Get().Create("hull", ship.GetTransform());
            hull.Add<SpriteRenderer>().Sprite = Picture;
        }
        Eye.GetTransform().Position = {600, 350};
    }
    ~Fleet() { World::Get().Clear(); }

    Texture Hull{32, 32};
    Sprite Picture{Hull};
    Camera& Eye;
};

/// 10,000 turning sprites on objects below others, all seen.
void FindAndOrder(benchmark::State& state) {
    Fleet fleet(10'000);
    IdlePainter painter;
    for (auto _ : state) fleet.Eye.Draw(painter);
}
BENCHMARK(FindAndOrder)->Unit(benchmark::kMillisecond);

/// The same, and the comparison with the frame before; in the second case all of it moves.
void CompareFrames(benchmark::State& state) {
    Fleet fleet(10'000);
    IdlePainter painter;
    FrameMemory memory;
    for (auto _ : state) {
        fleet.Eye.GetTransform().Position.X += static_cast<float>(state.range(0));
        fleet.Eye.Draw(*memory.Gather(painter.TargetSize()));
        memory.Paint(painter);
    }
}
BENCHMARK(CompareFrames)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

/// A picture of 1280 by 720 pixels, each covered about ten times, without a display card.
void PaintInMemory(benchmark::State& state) {
    Fleet fleet(10'000);
    Texture picture(1280, 720);
    MemoryPainter painter(picture);
    for (auto _ : state) fleet.Eye.Draw(painter);
}
BENCHMARK(PaintInMemory)->Unit(benchmark::kMillisecond);

void EncodePng(benchmark::State& state) {
    Texture picture(1280, 720);
    for (size_t i = 0; i < picture.Bytes().size(); ++i)
        picture.Bytes()[i] = static_cast<uint8_t>(i / 4000 * 4);
    for (auto _ : state) benchmark::DoNotOptimize(picture.EncodePng());
}
BENCHMARK(EncodePng)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vaylorn
