#pragma once

#include <filesystem>
#include <memory>

#include "engine/reactive/Stream.h"
#include "engine/render/Painter.h"

namespace vaylorn {

class Camera;

/// Makes known all that is seen, and from here on shows each frame in the window, if there is one.
void RegisterRenderTypes();

/// Sends each camera of a frame just before it draws; not those that are asked to draw in between.
Subject<Ref<Camera>>& CameraWillDraw();

/// Paints into a picture until the painter ends; then the picture shows it wherever it is drawn.
std::unique_ptr<Painter> PaintInto(Texture& target);
/// Brings what was painted into the picture to its `Bytes`.
void FetchPixels(Texture& target);

/// The game as it stands now, drawn for this call; without a window nothing else draws.
std::unique_ptr<Texture> CaptureScreen();
/// The same as a PNG file.
void SaveScreenshot(const std::filesystem::path& file);

/// Lets go of the window, which can be closed then. The next frame begins anew with what is there.
void EndRendering();

}  // namespace vaylorn
