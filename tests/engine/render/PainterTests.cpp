#include "PixelMatchers.h"
#include "engine/platform/Screen.h"
#include "engine/render/MemoryPainter.h"
#include "engine/render/Quad.h"
#include "engine/render/Rendering.h"
#include "engine/render/Tiling.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

/// Four pixels: red and green below, blue and white above.
Texture MakeFlag() {
    Texture flag(2, 2);
    flag.SetPixel(0, 0, red);
    flag.SetPixel(1, 0, green);
    flag.SetPixel(0, 1, blue);
    flag.SetPixel(1, 1, {1, 1, 1, 1});
    flag.Filtering = Texture::Filter::Point;
    return flag;
}

class Stripe : public Tracked, public Overlay {
public:
    Stripe(int32_t order, RectF area, Colour colour) : _order(order), _area(area), _colour(colour) {}
    int32_t OverlayOrder() const override { return _order; }
    void DrawOverlay(Painter& painter) override { painter.DrawRect(_area, _colour); }

private:
    int32_t _order;
    RectF _area;
    Colour _colour;
};

TEST(Painter, PutsPicturesUprightAndRepeatsThem) {
    const Texture flag = MakeFlag();
    Texture target(8, 8);
    MemoryPainter painter(target);
    painter.DrawRect({0, 0, 4, 4}, {1, 1, 1, 1}, &flag);
    painter.DrawRect({4, 0, 4, 4}, {1, 1, 1, 1}, &flag, {0, 0, 2, 2});
    painter.DrawRect({0, 4, 4, 4}, {1, 0.5f, 1, 1}, &flag, {0.5f, 0.5f, 0.5f, 0.5f});
    EXPECT_THAT(target.GetPixel(1, 1), IsColour(red));
    EXPECT_THAT(target.GetPixel(2, 1), IsColour(green));
    EXPECT_THAT(target.GetPixel(1, 2), IsColour(blue));
    EXPECT_THAT(target.GetPixel(4, 2), IsColour(red));
    EXPECT_THAT(target.GetPixel(7, 2), IsColour(green));
    EXPECT_THAT(target.GetPixel(3, 7), IsColour(Colour{1, 0.5f, 1, 1}));
}

TEST(Painter, MixesColours) {
    const Colour under = {0.5f, 0.5f, 0, 1};
    const Colour over = {1, 0.5f, 0.5f, 0.5f};
    const struct {
        BlendMode Blend;
        Colour OnPaint, OnNothing;
    } cases[] = {
        {BlendMode::Alpha, {0.75f, 0.5f, 0.25f, 1}, over},
        {BlendMode::Additive, {1, 0.75f, 0.25f, 1}, {0, 0, 0, 0}},
        {BlendMode::Multiply, {0.5f, 0.375f, 0, 1}, {0, 0, 0, 0}},
        {BlendMode::None, over, over},
    };
    for (const auto& [blend, onPaint, onNothing] : cases) {
        Texture target(2, 1);
        MemoryPainter painter(target);
        painter.DrawRect({0, 0, 1, 1}, under);
        painter.DrawRect({0, 0, 2, 1}, over, nullptr, {}, blend);
        EXPECT_THAT(target.GetPixel(0, 0), IsColour(onPaint));
        EXPECT_THAT(target.GetPixel(1, 0), IsColour(onNothing));
    }
}

TEST(Painter, PaintsEachPixelOfAdjoiningTrianglesOnce) {
    Texture target(32, 32);
    MemoryPainter painter(target);
    std::vector<Vertex> fan = {{{15.3f, 16.1f}, {}, {1, 1, 1, 0.5f}}};
    std::vector<int32_t> indices;
    for (int32_t i = 0; i < 7; ++i) {
        fan.push_back(
            {Vec2F{15.3f, 16.1f} + Vec2F::FromAngle(static_cast<float>(i) * 360 / 7, 60), {}, fan[0].Tint});
        indices.insert(indices.end(), {0, i + 1, (i + 1) % 7 + 1});
    }
    painter.DrawTriangles(nullptr, fan, indices, BlendMode::Alpha);
    for (int32_t i = 0; i < 32 * 32; ++i) {
        ASSERT_THAT(target.GetPixel(i % 32, i / 32), IsColour(fan[0].Tint)) << i;
    }
}

TEST(Painter, ClipsNarrowOneAnother) {
    Texture target(10, 10);
    MemoryPainter painter(target);
    painter.PushClip({2, 2, 6, 6});
    painter.PushClip({5, 0, 9, 9});
    painter.DrawRect({0, 0, 10, 10}, red);
    painter.PopClip();
    painter.PushClip({8, 8, 2, 2});
    painter.DrawRect({0, 0, 10, 10}, green);
    painter.PopClip();
    painter.DrawRect({0, 0, 3, 3}, blue);
    painter.PopClip();
    int32_t reds = 0;
    for (int32_t i = 0; i < 100; ++i) reds += target.GetPixel(i % 10, i / 10) == red;
    EXPECT_EQ(reds, 3 * 6);
    EXPECT_EQ(target.GetPixel(8, 8).A, 0);
    EXPECT_THAT(target.GetPixel(2, 2), IsColour(blue));
    EXPECT_EQ(target.GetPixel(1, 1).A, 0);
    EXPECT_THROW(painter.PopClip(), InvalidArgument);
}

TEST(Painter, BadNumbersPaintNothing) {
    const Texture flag = MakeFlag();
    Texture target(4, 4);
    MemoryPainter painter(target);
    const float none = std::numeric_limits<float>::quiet_NaN();
    painter.DrawRect({none, 0, 4, 4}, red);
    painter.DrawRect({0, 0, 0, 4}, red);
    EXPECT_EQ(target.GetPixel(2, 2).A, 0);
    painter.DrawRect({-1e30f, -1e30f, 2e30f, 2e30f}, red);
    painter.DrawRect({0, 0, 4, 4}, red, &flag, {none, 0, none, 1e30f});
}

TEST(Tiling, CutsTrianglesAtTheBordersOfTheTexture) {
    // A square with two and a half copies across, moved by a fifth of one.
    const Vertex corners[] = {{{0, 0}, {-0.2f, 0}, red},
                              {{0, 10}, {-0.2f, 1}, red},
                              {{10, 10}, {2.3f, 1}, blue},
                              {{10, 0}, {2.3f, 0}, blue}};
    const int32_t indices[] = {0, 1, 2, 2, 3, 0};
    Tiling tiling;
    ASSERT_TRUE(Tiling::IsNeeded(corners));
    const auto [pieces, triangles] = tiling.Split(corners, indices, {}, {0, 0, 10, 10});
    EXPECT_FALSE(Tiling::IsNeeded(pieces));
    float area = 0;
    for (size_t i = 0; i < triangles.size(); i += 3) {
        const Vec2F a = pieces[triangles[i]].Position;
        const Vec2F b = pieces[triangles[i + 1]].Position - a;
        const Vec2F c = pieces[triangles[i + 2]].Position - a;
        area += std::abs(b.X * c.Y - b.Y * c.X) / 2;
    }
    EXPECT_NEAR(area, 100, 0.01f);
    for (const Vertex& piece : pieces) {
        const float whole = piece.Position.X / 4 - 0.2f - piece.TexturePosition.X;
        EXPECT_NEAR(whole, std::round(whole), 0.001f);
        EXPECT_NEAR(piece.Tint.B, piece.Position.X / 10, 0.001f);
    }
}

TEST(Tiling, LeavesOutWhatIsClearAndNoSeamShows) {
    Texture cross(256, 256);
    const auto isInMiddle = [](int32_t place) { return place / 32 == 3; };
    for (int32_t i = 0; i < 256 * 256; ++i) {
        const bool isSeen = isInMiddle(i % 256) || isInMiddle(i / 256);
        cross.SetPixel(i % 256, i / 256, red.WithAlpha(isSeen ? 0.5f : 0));
    }
    const VisibleParts parts(cross);
    EXPECT_LT(parts.Share, 0.7f);
    for (const float angle : {0.0f, 33.0f}) {
        std::array<Vertex, 4> corners = QuadCorners({-140, -120, 300, 250}, {0.3f, -0.4f, 2, 1.7f}, white);
        for (Vertex& corner : corners) corner.Position = corner.Position.Rotated(angle) + Vec2F{100, 100};
        Tiling tiling;
        const auto [pieces, triangles] = tiling.Split(corners, QuadTriangles, parts, {0, 0, 200, 200});
        Texture whole(200, 200);
        MemoryPainter(whole).DrawTriangles(&cross, corners, QuadTriangles, BlendMode::Alpha);
        Texture cut(200, 200);
        MemoryPainter(cut).DrawTriangles(&cross, pieces, triangles, BlendMode::Alpha);
        for (size_t i = 3; i < cut.Bytes().size(); i += 4) {
            ASSERT_NEAR(cut.Bytes()[i], whole.Bytes()[i], 3) << angle << " degrees, pixel " << i / 4;
        }
    }
}

TEST(Tiling, EndsHoweverFarTheTextureWasMoved) {
    for (const float offset : {2e7f, -3e7f, 1e30f}) {
        std::array<Vertex, 4> corners =
            QuadCorners({0, 0, 300, 300}, {offset, offset, 3e-7f * offset, 2}, white);
        Tiling tiling;
        EXPECT_LT(tiling.Split(corners, QuadTriangles, {}, {0, 0, 300, 300}).first.size(), 1000u);
        corners[0].Tint = red;
        EXPECT_LT(tiling.Split(corners, QuadTriangles, {}, {0, 0, 300, 300}).first.size(), 1000u);
    }
}

class OverlayTest : public EngineTest {};

TEST_F(OverlayTest, AreDrawnInTheirOrderWhileTheyLive) {
    Stripe above(5, {0, 0, 10, 10}, red);
    Stripe below(-1, {0, 0, 20, 10}, green);
    AddOverlay(Ref<Stripe>(above));
    AddOverlay(Ref<Stripe>(below));
    {
        Stripe brief(9, {0, 0, 20, 20}, blue);
        AddOverlay(Ref<Stripe>(brief));
    }
    const std::unique_ptr<Texture> picture = CaptureScreen();
    EXPECT_EQ(picture->Size(), Screen::Size());
    EXPECT_THAT(picture->GetPixel(5, 5), IsColour(red));
    EXPECT_THAT(picture->GetPixel(15, 5), IsColour(green));
    EXPECT_THAT(picture->GetPixel(5, 15), IsColour(Colour{0, 0, 0, 1}));
    RemoveOverlay(Ref<Stripe>(above));
    EXPECT_THAT(CaptureScreen()->GetPixel(5, 5), IsColour(green));
}

}  // namespace
}  // namespace vaylorn
