#pragma once

#include <string>
#include <vector>

#include "engine/reactive/Stream.h"

namespace vaylorn {

/// How much the display and the memory are asked for. Whatever draws reads it and listens for changes.
class GraphicsSettings {
public:
    /// From the plainest to the richest.
    static const std::vector<std::string>& LevelNames();
    static int32_t Level();
    /// Sets all that follows as the level has it; each can still be changed on its own.
    static void SetLevel(int32_t level);

    /// Pictures wait for the display, so that none is torn.
    static bool HasVerticalSync();
    static void SetVerticalSync(bool isOn);
    /// 0 shows textures in their full size, 1 in half of it, 2 in a quarter.
    static int32_t TextureLimit();
    static void SetTextureLimit(int32_t halvings);

    static Subject<>& Changed();
    /// Back to how a run starts.
    static void Reset();
};

}  // namespace vaylorn
