#include "engine/render/Rendering.h"

#include <fstream>

#include "engine/base/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MemoryPainter.h"
#include "engine/render/Overlays.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/WindowDevice.h"
#include "engine/time/FrameLoop.h"

namespace vaylorn {

namespace {

constexpr Colour behindEverything = {0, 0, 0, 1};

/// Kept from frame to frame: a new one would have to go to the display card each time.
std::unique_ptr<Texture> filteredPicture;

Scratch<Ref<CameraFilter>> WaitingFilters(const Camera& camera) {
    Scratch<Ref<CameraFilter>> filters;
    for (const auto& component : camera.Object().Components()) {
        auto* const filter = component->IsAlive() ? dynamic_cast<CameraFilter*>(component.get()) : nullptr;
        if (filter && filter->WantsPicture()) filters.emplace_back(filter);
    }
    return filters;
}

/// Lets the camera's neighbours have its picture before it is shown.
void DrawFiltered(Camera& camera, const std::vector<Ref<CameraFilter>>& filters, Painter& painter) {
    const Vec2F size = painter.TargetSize();
    if (!filteredPicture || filteredPicture->Size() != size) {
        filteredPicture = std::make_unique<Texture>(RoundToInt(size.X), RoundToInt(size.Y));
    }
    Texture& picture = *filteredPicture;
    if (!camera.Clears || camera.Viewport != RectF{0, 0, 1, 1}) {
        PaintInto(picture)->DrawRect({0, 0, size.X, size.Y}, {0, 0, 0, 0}, nullptr, {}, BlendMode::None);
    }
    camera.Draw(*PaintInto(picture));
    for (const Ref<CameraFilter>& filter : filters) {
        Guarded([&] { return camera.Describe(); }, [&] { filter->OnCameraPicture(picture); });
    }
    painter.DrawRect({0, 0, size.X, size.Y}, Colour(), &picture);
}

void DrawCamera(Camera& camera, const PaintStart& screen) {
    if (camera.Target && camera.Target->Bytes().empty()) return;
    CameraWillDraw().Send(Ref<Camera>(camera));
    const std::unique_ptr<Painter> painter = camera.Target ? PaintInto(*camera.Target) : screen();
    const Scratch<Ref<CameraFilter>> filters = WaitingFilters(camera);
    filters.empty() ? camera.Draw(*painter) : DrawFiltered(camera, filters, *painter);
}

void DrawFrame(const PaintStart& screen) {
    const RectF whole = RectF::FromCorners({}, Screen::Size());
    screen()->DrawRect(whole, behindEverything, nullptr, {}, BlendMode::None);
    for (const Ref<Camera>& camera : Camera::InDrawOrder()) {
        Guarded([&] { return camera->Describe(); }, [&] { DrawCamera(*camera, screen); });
    }
    DrawOverlays(screen);
}

void ShowFrame() {
    if (!Screen::Window()) return;
    WindowDevice* const device = WindowDevice::Get();
    if (!device) return ShowInWindow(*CaptureScreen());
    DrawFrame([&] { return device->PaintInto(nullptr); });
    device->Present();
}

}  // namespace

void RegisterRenderTypes() {
    RegisterTextures();
    Assets::Register<Material>();
    Assets::Register<Mesh>();
    Assets::Register<SortingLayers>();
    RegisterComponent<Camera>();
    RegisterComponent<Light>();
    RegisterComponent<LineRenderer>();
    RegisterComponent<MeshRenderer>();
    RegisterComponent<ParticleSystem>();
    RegisterComponent<SkinnedMeshRenderer>();
    RegisterComponent<SortingGroup>();
    RegisterComponent<SpriteRenderer>();
    static const Subscription frames = FrameLoop::Get().During(FramePhase::Draw).Subscribe(ShowFrame);
}

Subject<Ref<Camera>>& CameraWillDraw() {
    static Subject<Ref<Camera>> cameras;
    return cameras;
}

std::unique_ptr<Painter> PaintInto(Texture& target) {
    if (WindowDevice* const device = WindowDevice::Get()) return device->PaintInto(&target);
    return std::make_unique<MemoryPainter>(target);
}

void FetchPixels(Texture& target) {
    // Without a card they were painted there.
    if (WindowDevice* const device = WindowDevice::Get()) device->FetchPixels(target);
}

std::unique_ptr<Texture> CaptureScreen() {
    auto picture = std::make_unique<Texture>(Screen::Width(), Screen::Height());
    DrawFrame([&] { return PaintInto(*picture); });
    FetchPixels(*picture);
    return picture;
}

void SaveScreenshot(const std::filesystem::path& file) { ReplaceFile(file, CaptureScreen()->EncodePng()); }

void EndRendering() {
    filteredPicture.reset();
    WindowDevice::Close();
}

}  // namespace vaylorn
