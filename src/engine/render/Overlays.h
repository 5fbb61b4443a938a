#pragma once

// For the sources of this folder only.

#include "engine/render/Painter.h"

namespace vaylorn {

void DrawOverlays(Painter& painter);

}  // namespace vaylorn
