#include <benchmark/benchmark.h>

#include "engine/objects/World.h"
#include "engine/time/FrameLoop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Fitters.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LinearLayout.h"
#include "support/Allocations.h"

namespace vaylorn {
namespace {

/// Takes what is painted and forgets it.
class NoPainter final : public Painter {
public:
    Vec2F TargetSize() const override { return {1280, 720}; }
    void DrawTriangles(const Texture*, std::span<const Vertex> vertices, std::span<const int32_t>,
                       BlendMode) override {
        Vertices += vertices.size();
    }
    void PushClip(const RectF&) override {}
    void PopClip() override {}
    size_t Vertices = 0;
};

/// A pointer that rests on the list.
class StillPlayer final : public IInterfaceInput {
public:
    void Read(InterfaceInput& input) override {
        input.Pointer = {300, 300};
        input.HasPointer = true;
    }
    void SetTyping(bool) override {}
};

/// A list of 250 rows that scrolls: a button with a picture and two texts each, 1,000 rectangles in all.
struct Screen {
    Screen() {
        RegisterInterfaceTypes();
        EventSystem::Get().SetInput(&Player);
        GameObject& root = World::Get().Create("canvas");
        Shown = root.Add<Canvas>();
        GameObject& view = World::Get().Create("view", root.GetTransform());
        view.Add<Image>().Rect().SetSize({600, 800});
        GameObject& content = World::Get().Create("content", view.GetTransform());
        List = content.Add<VerticalLayout>().Rect();
        List->SetAnchors(Anchor::FillTop);
        content.Get<VerticalLayout>()->SetExpands(true, false);
        content.Add<ContentSizeFitter>().SetFit(SizeFit::None, SizeFit::Preferred);
        view.Add<ScrollView>().SetContent(List);
        for (int i = 0; i < 250; ++i) {
            GameObject& row = World::Get().Create("row", *List);
            row.Add<HorizontalLayout>().SetSpacing(10);
            row.Add<Button>();
            World::Get().Create("icon", row.GetTransform()).Add<Image>().Rect().SetSize({40, 40});
            for (const char* text : {"A crate of letters that nobody has claimed since the winter", "12"}) {
                Texts.emplace_back(World::Get().Create("text", row.GetTransform()).Add<Label>());
                Texts.back()->SetText(text);
            }
        }
        for (int i = 0; i < 3; ++i) FrameLoop::Get().RunFrame(0.016f);
    }
    ~Screen() {
        EventSystem::Get().Reset();
        World::Get().Clear();
        Assets::Clear();
    }

    StillPlayer Player;
    Ref<Canvas> Shown;
    Ref<RectTransform> List;
    std::vector<Ref<Label>> Texts;
};

void RebuildLayoutOf1000(benchmark::State& state) {
    Screen screen;
    float width = 0;
    for (auto _ : state) {
        // Texts break in other places, rows get other heights.
        width = width == 0 ? -200.0f : 0.0f;
        screen.List->SetSize({width, 0});
        Layout::Update();
    }
}
BENCHMARK(RebuildLayoutOf1000)->Unit(benchmark::kMicrosecond);

void ChangeOneTextOf1000(benchmark::State& state) {
    Screen screen;
    int64_t count = 0;
    for (auto _ : state) {
        screen.Texts[100]->SetText(++count % 2 ? "a short text" : "another one");
        Layout::Update();
    }
}
BENCHMARK(ChangeOneTextOf1000)->Unit(benchmark::kMicrosecond);

void IdleFrameOf1000(benchmark::State& state) {
    Screen screen;
    const size_t before = allocations;
    for (auto _ : state) FrameLoop::Get().RunFrame(0.016f);
    state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(IdleFrameOf1000)->Unit(benchmark::kMicrosecond);

void DrawCanvasOf1000(benchmark::State& state) {
    Screen screen;
    NoPainter painter;
    screen.Shown->DrawOverlay(painter);
    const size_t before = allocations;
    for (auto _ : state) screen.Shown->DrawOverlay(painter);
    state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(DrawCanvasOf1000)->Unit(benchmark::kMicrosecond);

void MeasureText(benchmark::State& state) {
    RegisterInterfaceTypes();
    std::string text;
    for (int i = 0; i < 50; ++i) text += "ten words of a story that goes on and on ";
    for (auto _ : state) {
        TextLayout layout;
        layout.SetText(text, {});
        layout.Arrange({600, 0});
        benchmark::DoNotOptimize(layout.Bounds());
    }
    state.counters["letters"] = static_cast<double>(text.size());
    Assets::Clear();
}
BENCHMARK(MeasureText)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace vaylorn
