#include "PixelMatchers.h"
#include "engine/render/FrameMemory.h"
#include "engine/render/MemoryPainter.h"
#include "engine/render/Rendering.h"

namespace vaylorn {
namespace {

std::unique_ptr<Texture> MakeField(Colour colour) {
    auto field = std::make_unique<Texture>(2, 2);
    for (int32_t i = 0; i < 4; ++i) field->SetPixel(i % 2, i / 2, colour);
    return field;
}

/// A sea, an island that is seen through a window, and a lamp before them.
struct View {
    Vec2F Size = {40, 30};
    std::unique_ptr<Texture> Sea = MakeField(blue);
    Colour Light = white;
    BlendMode Mix = BlendMode::Alpha;
    RectF Window = {5, 5, 30, 20};
    bool HasIsland = true;
    float Lamp = 0;
    Colour Curtain = {0, 0, 0, 0};

    template <class Start>
    void Draw(const Start& start) const {
        const RectF whole = RectF::FromCorners({}, Size);
        start()->DrawRect(whole, black, nullptr, {}, BlendMode::None);
        const std::unique_ptr<Painter> painter = start();
        for (int i = 0; i < 3; ++i) painter->DrawRect(whole, Light, Sea.get(), {0, 0, 1, 1}, Mix);
        painter->PushClip(Window);
        if (HasIsland) painter->DrawRect({0, 10, 40, 10}, green.WithAlpha(0.5f));
        painter->PopClip();
        painter->DrawRect({Lamp, 0, 2, 2}, red);
        if (Curtain.A > 0) painter->DrawRect(whole, Curtain);
    }
};

/// The screen, which knows how often it was painted on.
class CountingPainter final : public Painter {
public:
    explicit CountingPainter(Texture& screen) : _screen(screen) {}
    Vec2F TargetSize() const override { return _screen.TargetSize(); }
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                       std::span<const int32_t> indices, BlendMode blend) override {
        ++Steps;
        _screen.DrawTriangles(texture, vertices, indices, blend);
    }
    void PushClip(const RectF& area) override { _screen.PushClip(area); }
    void PopClip() override { _screen.PopClip(); }

    int Steps = 0;

private:
    MemoryPainter _screen;
};

class FrameMemoryTest : public testing::Test {
protected:
    /// Shows the next frame, and gives the number of steps that it took.
    int Show(const View& view) {
        Texture screen(RoundToInt(view.Size.X), RoundToInt(view.Size.Y));
        CountingPainter painter(screen);
        view.Draw([&] { return Memory.Gather(view.Size); });
        Memory.Paint(painter);

        Texture expected(screen.Width(), screen.Height());
        view.Draw([&] { return std::make_unique<MemoryPainter>(expected); });
        EXPECT_TRUE(std::ranges::equal(screen.Bytes(), expected.Bytes()));
        return painter.Steps;
    }

    FrameMemory Memory;
};

TEST_F(FrameMemoryTest, WhatStaysAsItIsAtTheBackIsPaintedOnce) {
    View view;
    EXPECT_EQ(Show(view), 6);
    for (int frame = 0; frame < 3; ++frame) Show(view);
    EXPECT_EQ(Show(view), 1);
    for (view.Lamp = 1; view.Lamp < 5; ++view.Lamp) EXPECT_LE(Show(view), 6);
    EXPECT_EQ(Show(view), 2) << "the lamp moves before the picture of the rest";
}

TEST_F(FrameMemoryTest, WhateverChangesShowsAtOnce) {
    const std::pair<const char*, std::function<void(View&)>> changes[] = {
        {"pixels",
         [](View& view) {
             view.Sea->SetPixel(0, 0, red);
             view.Sea->Apply();
         }},
        {"what was painted into a picture",
         [](View& view) {
             PaintInto(*view.Sea)->DrawRect({0, 0, 1, 2}, green);
         }},
        {"another picture", [](View& view) { view.Sea = MakeField(red); }},
        {"how a picture is stretched",
         [](View& view) {
             view.Sea->SetPixel(0, 0, red);
             view.Sea->Filtering = Texture::Filter::Point;
         }},
        {"a tint", [](View& view) { view.Light.R = 0.5f; }},
        {"a way to mix", [](View& view) { view.Mix = BlendMode::Additive; }},
        {"a clip", [](View& view) { view.Window.Width = 10; }},
        {"something gone", [](View& view) { view.HasIsland = false; }},
        {"a place", [](View& view) { view.Lamp = 20; }},
        {"a thin curtain", [](View& view) { view.Curtain = red.WithAlpha(0.25f); }},
        {"a thick curtain", [](View& view) { view.Curtain = green; }},
        {"the size",
         [](View& view) {
             view.Size = {50, 20};
         }},
    };
    for (const auto& [what, change] : changes) {
        SCOPED_TRACE(what);
        View view;
        for (int frame = 0; frame < 4; ++frame) Show(view);
        change(view);
        for (int frame = 0; frame < 4; ++frame) Show(view);
    }
}

}  // namespace
}  // namespace vaylorn
