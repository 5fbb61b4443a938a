#include "engine/render/Gizmos.h"

#include "engine/render/LineShape.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr float lineWidthInPixels = 1.5f;

struct Box {
    RectF Area;
    Colour Tint;
};

struct State {
    std::vector<Gizmos::Line> Lines;
    std::vector<Box> Boxes;
    int64_t Frame = -1;
    bool AreShown = false;
} state;

/// Those of earlier frames are gone.
State& Present() {
    if (std::exchange(state.Frame, Time::Frame()) != Time::Frame()) {
        state.Lines.clear();
        state.Boxes.clear();
    }
    return state;
}

}  // namespace

bool Gizmos::AreShown() { return state.AreShown; }

void Gizmos::Show(bool areShown) {
    state = {};
    state.AreShown = areShown;
}

void Gizmos::DrawLine(Vec3F from, Vec3F to, Colour colour) {
    if (state.AreShown) Present().Lines.push_back({from.XY(), to.XY(), colour});
}

void Gizmos::DrawBox(Vec3F centre, Vec3F size, Colour colour) {
    if (!state.AreShown) return;
    const Vec2F corner = centre.XY() - size.XY() / 2;
    Present().Boxes.push_back({{corner.X, corner.Y, size.X, size.Y}, colour});
}

const std::vector<Gizmos::Line>& Gizmos::Lines() { return Present().Lines; }

void Gizmos::Paint(Painter& painter) {
    for (const Box& box : Present().Boxes) painter.DrawRect(box.Area, box.Tint);
    for (const Line& line : Present().Lines) {
        const LineShape shape(std::array{line.From, line.To},
                              {.Width = lineWidthInPixels * painter.PixelSize(), .Tint = line.Tint});
        painter.DrawTriangles(nullptr, shape.Vertices, shape.Triangles);
    }
}

}  // namespace vaylorn
