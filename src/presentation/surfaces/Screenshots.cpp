#include "presentation/surfaces/Screenshots.h"

#include "engine/base/Log.h"
#include "engine/input/Keyboard.h"
#include "engine/platform/Application.h"
#include "engine/platform/Files.h"
#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"

namespace vaylorn {

void ScreenshotCapture::Capture() {
    const std::filesystem::path file =
        Application::DesktopFolder() / ("Screenshot " + DateTime::Now().Format("%Y-%m-%d %H.%M.%S") + ".png");
    ReplaceFile(file, Render()->EncodePng());
    Log::Info("a picture was saved: " + file.string());
}

std::unique_ptr<Texture> ScreenshotCapture::Render() const {
    Camera& camera = *Get<Camera>();
    const Vec2F size = camera.PixelArea().Size() * static_cast<float>(std::max(Scale, 1));
    auto picture = std::make_unique<Texture>(RoundToInt(size.X), RoundToInt(size.Y));

    struct Restorer {
        Camera& Changed;
        std::tuple<Ref<Texture>, RectF, bool, Colour> Before;
        ~Restorer() {
            std::tie(Changed.Target, Changed.Viewport, Changed.Clears, Changed.Background) = Before;
        }
    } const restorer{camera, {camera.Target, camera.Viewport, camera.Clears, camera.Background}};
    camera.Target = *picture;
    camera.Viewport = {0, 0, 1, 1};
    if (HasTransparentBackground) {
        camera.Clears = true;
        camera.Background = {0, 0, 0, 0};
    }
    camera.Render();
    return picture;
}

void ScreenshotHotkey::Update() {
    if (Keyboard::WentDown(Key::S)) ReplaceFile(UserPath(FileName), CaptureScreen()->EncodePng());
}

}  // namespace vaylorn
