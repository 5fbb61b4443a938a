#pragma once

#include <vector>

#include "engine/render/Painter.h"

namespace vaylorn {

/// Marks in the world for those who build the game. What is drawn in a frame lies over everything that
/// cameras show of that frame; nothing is kept while they are switched off, as they are at start.
class Gizmos {
public:
    struct Line {
        Vec2F From;
        Vec2F To;
        Colour Tint;
    };

    static bool AreShown();
    static void Show(bool areShown);
    static void DrawLine(Vec3F from, Vec3F to, Colour colour);
    /// Filled.
    static void DrawBox(Vec3F centre, Vec3F size, Colour colour);

    /// Of this frame.
    static const std::vector<Line>& Lines();

private:
    friend class Camera;
    static void Paint(Painter& painter);
};

}  // namespace vaylorn
