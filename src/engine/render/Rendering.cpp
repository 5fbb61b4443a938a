#include "engine/render/Rendering.h"

#include <fstream>

#include "engine/platform/Screen.h"
#include "engine/render/MemoryPainter.h"
#include "engine/render/Overlays.h"
#include "engine/render/WindowDevice.h"
#include "engine/time/FrameLoop.h"

namespace vaylorn {

namespace {

constexpr Colour behindEverything = {0, 0, 0, 1};

std::unique_ptr<Painter> PaintInto(Texture& target) {
    if (WindowDevice* const device = WindowDevice::Get()) return device->PaintInto(&target);
    return std::make_unique<MemoryPainter>(target);
}

void DrawFrame(Painter& painter) {
    const Vec2F size = painter.TargetSize();
    painter.DrawRect({0, 0, size.X, size.Y}, behindEverything, nullptr, {}, BlendMode::None);
    DrawOverlays(painter);
}

void ShowFrame() {
    if (!Screen::Window()) return;
    WindowDevice* const device = WindowDevice::Get();
    if (!device) return ShowInWindow(*CaptureScreen());
    DrawFrame(*device->PaintInto(nullptr));
    device->Present();
}

}  // namespace

void RegisterRenderTypes() {
    RegisterTextures();
    static const Subscription frames = FrameLoop::Get().During(FramePhase::Draw).Subscribe(ShowFrame);
}

std::unique_ptr<Texture> CaptureScreen() {
    auto picture = std::make_unique<Texture>(Screen::Width(), Screen::Height());
    DrawFrame(*PaintInto(*picture));
    if (WindowDevice* const device = WindowDevice::Get()) device->FetchPixels(*picture);
    return picture;
}

void SaveScreenshot(const std::filesystem::path& file) {
    std::ofstream stream(file, std::ios::binary);
    stream << CaptureScreen()->EncodePng();
    stream.close();
    if (!stream) throw GameError("the picture can't be written: " + file.string());
}

void EndRendering() { WindowDevice::Close(); }

}  // namespace vaylorn
