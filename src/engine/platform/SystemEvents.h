#pragma once

// For source files only: it brings the window library.

#include <SDL2/SDL_events.h>

#include "engine/reactive/Stream.h"

namespace vaylorn {

/// Every event of the window system, at the start of each frame's input phase.
Subject<SDL_Event>& SystemEvents();

}  // namespace vaylorn
