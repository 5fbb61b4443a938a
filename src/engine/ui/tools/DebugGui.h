#pragma once

#include <string>
#include <string_view>

#include "engine/base/Alignment.h"
#include "engine/base/Values.h"

namespace vaylorn {

struct DebugStyle {
    float FontSize = 14;
    Colour Tint;
    bool IsBold = false;
    Align Alignment = Align::TopLeft;
};

/// What development tools show over everything else. A tool asks for its parts anew in each frame; they are
/// gone in the next. Areas count in pixels from the upper left corner of the screen, downwards.
class DebugGui {
public:
    static void Label(const RectF& area, std::string_view text, const DebugStyle& style = {});
    /// True in the frame in which the player clicks on it.
    static bool Button(const RectF& area, std::string_view text, Colour tint = {});
    /// What stands in it: the text, or what the player is making of it since clicking there.
    static std::string TextField(const RectF& area, const std::string& text, Colour tint = {});
    static bool HasPointer(const RectF& area);
};

}  // namespace vaylorn
