#include "engine/render/Rendering.h"

#include <fstream>

#include "engine/base/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/GraphicsSettings.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/FrameMemory.h"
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

/// Kept from frame to frame: new ones would have to go to the display card each time.
std::vector<std::unique_ptr<Texture>> filteredPictures;
/// Of this frame. They are shown when it is whole, so each camera has its own.
size_t filteredCount = 0;

FrameMemory frameMemory;

/// What a camera shows in a picture, now and when it was painted.
struct CameraPicture {
    Ref<Texture> Picture;
    uint32_t PaintedVersion = 0;
    PaintSteps Painted;
    PaintSteps Present;
};
std::vector<CameraPicture> cameraPictures;

Scratch<Ref<CameraFilter>> WaitingFilters(const Camera& camera) {
    Scratch<Ref<CameraFilter>> filters;
    for (const auto& component : camera.Object().Components()) {
        auto* const filter = component->IsAlive() ? dynamic_cast<CameraFilter*>(component.get()) : nullptr;
        if (filter && filter->WantsPicture()) filters.emplace_back(filter);
    }
    return filters;
}

Texture& NextFilteredPicture(Vec2F size) {
    if (filteredCount == filteredPictures.size()) filteredPictures.emplace_back();
    std::unique_ptr<Texture>& picture = filteredPictures[filteredCount++];
    if (!picture || picture->Size() != size) {
        picture = std::make_unique<Texture>(RoundToInt(size.X), RoundToInt(size.Y));
    }
    return *picture;
}

/// Lets the camera's neighbours have its picture before it is shown.
void DrawFiltered(Camera& camera, const std::vector<Ref<CameraFilter>>& filters, Painter& painter) {
    const RectF whole = RectF::FromCorners({}, painter.TargetSize());
    const bool isWhole = camera.Clears && camera.Background.A >= 1 && camera.Viewport == RectF{0, 0, 1, 1};
    Texture& picture = NextFilteredPicture(whole.Size());
    if (!isWhole) PaintInto(picture)->DrawRect(whole, {0, 0, 0, 0}, nullptr, {}, BlendMode::None);
    camera.Draw(*PaintInto(picture));
    for (const Ref<CameraFilter>& filter : filters) {
        Guarded([&] { return camera.Describe(); }, [&] { filter->OnCameraPicture(picture); });
    }
    painter.DrawRect(whole, Colour(), &picture, {0, 0, 1, 1}, isWhole ? BlendMode::None : BlendMode::Alpha);
}

/// Paints the picture only when that changes it.
void DrawInPicture(Camera& camera, Texture& picture) {
    std::erase_if(cameraPictures, [](const CameraPicture& known) { return !known.Picture; });
    auto known = std::ranges::find(cameraPictures, Ref<Texture>(picture), &CameraPicture::Picture);
    if (known == cameraPictures.end()) known = cameraPictures.insert(known, {picture, 0, {}, {}});
    known->Present.Clear();
    camera.Draw(*known->Present.Gather(picture.Size()));
    const bool isUntouched = known->PaintedVersion == picture.Version() && known->Present.HidesOld();
    if (isUntouched && known->Present == known->Painted) return;
    known->Present.Paint(*PaintInto(picture), 0, known->Present.Count());
    known->PaintedVersion = picture.Version();
    std::swap(known->Painted, known->Present);
}

void DrawCamera(Camera& camera, const PaintStart& screen) {
    if (camera.Target && camera.Target->IsEmpty()) return;
    CameraWillDraw().Send(Ref<Camera>(camera));
    const Scratch<Ref<CameraFilter>> filters = WaitingFilters(camera);
    if (camera.Target && filters.empty()) return DrawInPicture(camera, *camera.Target);
    const std::unique_ptr<Painter> painter = camera.Target ? PaintInto(*camera.Target) : screen();
    filters.empty() ? camera.Draw(*painter) : DrawFiltered(camera, filters, *painter);
}

void DrawFrame(const PaintStart& screen) {
    filteredCount = 0;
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
    {
        const std::unique_ptr<Painter> window = device->PaintInto(nullptr);
        DrawFrame([&] { return frameMemory.Gather(window->TargetSize()); });
        frameMemory.Paint(*window);
    }
    device->Present();
}

void ForgetPainted() {
    cameraPictures.clear();
    frameMemory.Forget();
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
    // Pictures may look coarser or finer now.
    static const Subscription settings = GraphicsSettings::Changed().Subscribe(ForgetPainted);
}

Subject<Ref<Camera>>& CameraWillDraw() {
    static Subject<Ref<Camera>> cameras;
    return cameras;
}

std::unique_ptr<Painter> PaintInto(Texture& target) {
    if (WindowDevice* const device = WindowDevice::Get()) return device->PaintInto(&target);
    target.MarkPainted();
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
    filteredPictures.clear();
    ForgetPainted();
    WindowDevice::Close();
}

}  // namespace vaylorn
