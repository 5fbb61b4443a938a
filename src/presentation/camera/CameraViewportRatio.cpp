#include "presentation/camera/CameraViewportRatio.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "engine/platform/Screen.h"

namespace vaylorn {

namespace {

constexpr int32_t backgroundDepth = -100;

/// By `ViewportAnchor`.
constexpr Vec2F anchorPoints[] = {{0.5f, 0.5f}, {0.5f, 1}, {0.5f, 0}, {0, 0.5f}, {1, 0.5f},
                                  {0, 1},       {1, 1},    {0, 0},    {1, 0}};

}  // namespace

CameraRatioEntry::CameraRatioEntry(Ref<vaylorn::Camera> camera, Vec2F anchorPoint)
    : Camera(std::move(camera)), AnchorPoint(anchorPoint), RecordedRect(Camera->Viewport) {}

void CameraRatioEntry::RecordRect() {
    RecordedRect = Camera->Viewport;
    ApplyAnchor(Anchor);
}

void CameraRatioEntry::ApplyAnchor(ViewportAnchor anchor) {
    const auto index = static_cast<size_t>(anchor);
    if (index < std::size(anchorPoints)) AnchorPoint = anchorPoints[index];
}

void CameraRatioEntry::FitToRatio(float shape) {
    if (!Camera) return;
    const RectF& whole = RecordedRect;
    const float width = std::min(whole.Width, whole.Height * shape);
    const float height = std::min(whole.Height, whole.Width / shape);
    Camera->Viewport = {Lerp(whole.X, whole.XMax() - width, AnchorPoint.X),
                        Lerp(whole.Y, whole.YMax() - height, AnchorPoint.Y), width, height};
}

CameraRatioEntry* CameraViewportRatio::FindEntry(const Ref<Camera>& camera) {
    const auto found = std::find_if(Entries.begin(), Entries.end(),
                                    [&](const CameraRatioEntry& entry) { return entry.Camera == camera; });
    return found == Entries.end() ? nullptr : &*found;
}

void CameraViewportRatio::RemoveMissingCameras() {
    std::erase_if(Entries, [](const CameraRatioEntry& entry) { return !entry.Camera; });
}

std::vector<CameraRatioEntry> CameraViewportRatio::CollectSceneCameras() const {
    std::vector<CameraRatioEntry> entries;
    for (const Ref<Camera>& camera : World::Get().FindAll<Camera>()) {
        // The bars fill the whole window.
        if (camera != BackgroundCamera) entries.emplace_back(camera, anchorPoints[0]);
    }
    return entries;
}

void CameraViewportRatio::ApplyAll() {
    if (!(Ratio.X > 0 && Ratio.Y > 0)) return;
    const Vec2F screen = Screen::Size();
    const float shape = Ratio.X / Ratio.Y / (screen.X / screen.Y);
    for (CameraRatioEntry& entry : Entries) {
        entry.ApplyAnchor(entry.Anchor);
        entry.FitToRatio(shape);
    }
}

void CameraViewportRatio::SetAnchorPoint(const Ref<Camera>& camera, Vec2F point) {
    if (CameraRatioEntry* const entry = FindEntry(camera)) entry->AnchorPoint = point;
}

void CameraViewportRatio::Start() {
    if (FindCamerasOnStart) Entries = CollectSceneCameras();
    RemoveMissingCameras();
    for (CameraRatioEntry& entry : Entries) entry.RecordRect();
    if (CreateBackgroundCamera) MakeBackgroundCamera();
    if (FitOnStart) ApplyAll();
}

void CameraViewportRatio::Update() {
    if (!FitEveryFrame) return;
    ApplyAll();
    if (BackgroundCamera) BackgroundCamera->Background = BackgroundColour;
}

void CameraViewportRatio::MakeBackgroundCamera() {
    BackgroundCamera = World::Get().Create("Viewport bars").Add<Camera>();
    BackgroundCamera->Background = BackgroundColour;
    BackgroundCamera->LayerMask = 0;
    BackgroundCamera->Depth = backgroundDepth;
    for (const CameraRatioEntry& entry : Entries) {
        if (entry.Camera->Depth != backgroundDepth) continue;
        Log::Error(entry.Camera->Describe() + " has the depth of the camera that paints the bars");
    }
}

}  // namespace vaylorn
