#pragma once

#include "engine/assets/Texture.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Takes pictures of what the camera beside it sees, without the interface.
class ScreenshotCapture final : public Component {
public:
    FIELDS(Component, Scale, HasTransparentBackground)
    CALLS(Component, Capture)

    /// Pixels of the picture to one of the camera's, each way.
    int32_t Scale = 1;
    bool HasTransparentBackground = true;

    /// Puts one on the player's desktop, named by the time.
    void Capture();
    std::unique_ptr<Texture> Render() const;
};

/// Saves the whole screen among the player's files when S is pressed, over the last one. Not for scenes in
/// which one steers or types.
class ScreenshotHotkey final : public Component {
public:
    FIELDS(Component)

    static constexpr const char* FileName = "Screenshot.png";

    void Update() override;
};

}  // namespace vaylorn
