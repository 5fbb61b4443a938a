#pragma once

// For the sources of this folder only.

#include <functional>
#include <memory>

#include "engine/render/Painter.h"

namespace vaylorn {

/// Gives a new painter for the same picture: a clip that somebody forgot to take back ends with it.
using PaintStart = std::function<std::unique_ptr<Painter>()>;

void DrawOverlays(const PaintStart& start);

}  // namespace vaylorn
