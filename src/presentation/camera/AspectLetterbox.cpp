#include "presentation/camera/AspectLetterbox.h"

#include "engine/objects/World.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/layout/Fitters.h"

namespace vaylorn {

namespace {

/// Screens from 1.77 up to 1.78 are near enough.
constexpr int32_t aspectInHundredths = 177;
constexpr int32_t rearmost = std::numeric_limits<int32_t>::min();

struct Letterboxes {
    std::vector<Ref<Camera>> Cameras;
    Ref<Camera> Bars;
    std::unique_ptr<Texture> SharedTexture;
    Ref<RawImage> Overlay;
    std::optional<Vec2F> LastScreenSize;
} letterboxes;

float ScreenAspect() { return Screen::Size().X / std::max(Screen::Size().Y, 1.0f); }

}  // namespace

bool AspectLetterbox::HasRenderTexture() { return letterboxes.SharedTexture != nullptr; }

Ref<Texture> AspectLetterbox::GetRenderTexture() {
    EnsureUpToDate();
    return letterboxes.SharedTexture.get();
}

std::unique_ptr<Texture> AspectLetterbox::MakeFittingTexture() {
    const Vec2F screen = Screen::Size();
    const Vec2F size =
        ScreenAspect() > Aspect ? Vec2F{screen.Y * Aspect, screen.Y} : Vec2F{screen.X, screen.X / Aspect};
    return std::make_unique<Texture>(std::max(TruncateToInt(size.X), 1), std::max(TruncateToInt(size.Y), 1));
}

void AspectLetterbox::Start() {
    if (const Ref<Camera> camera = Get<Camera>()) {
        letterboxes.Cameras.push_back(camera);
    } else {
        Log::Error("there is no camera to keep in shape on " + Object().Name);
    }
    ApplyAll();
}

void AspectLetterbox::Update() {
    if (EnsureUpToDate()) ApplyAll();
}

void AspectLetterbox::OnDestroy() {
    std::erase_if(letterboxes.Cameras, [](const Ref<Camera>& camera) { return !camera; });
    if (!letterboxes.Cameras.empty()) return;
    ShowBars(false);
    if (letterboxes.Overlay) World::Get().Destroy(letterboxes.Overlay->GetTransform().Root().Object());
    letterboxes = {};
}

void AspectLetterbox::ApplyAll() {
    std::erase_if(letterboxes.Cameras, [](const Ref<Camera>& camera) { return !camera; });
    if (letterboxes.Cameras.empty()) return;
    EnsureUpToDate();
    for (const Ref<Camera>& camera : letterboxes.Cameras) Apply(*camera);
}

void AspectLetterbox::Apply(Camera& camera) {
    const float aspect = ScreenAspect();
    const bool fits = TruncateToInt(aspect * 100) == aspectInHundredths;
    if (fits || UseRenderTexture) {
        camera.Viewport = {0, 0, 1, 1};
    } else if (aspect > Aspect) {
        const float width = Aspect / aspect;
        camera.Viewport = {(1 - width) / 2, 0, width, 1};
    } else {
        const float height = aspect / Aspect;
        camera.Viewport = {0, (1 - height) / 2, 1, height};
    }
    if (UseRenderTexture) camera.Target = GetRenderTexture();
    Log::Info(camera.Object().Name + " fills " + camera.Viewport.Size().ToText() + " of a screen of aspect " +
              ToText(aspect, 3) + ", for " + ToText(Aspect, 3));
    ShowBars(!fits || UseRenderTexture);
}

void AspectLetterbox::ShowBars(bool areShown) {
    Ref<Camera>& bars = letterboxes.Bars;
    if (areShown == bool(bars)) return;
    if (!areShown) return World::Get().Destroy(bars->Object());
    bars = World::Get().Create("Bars").Add<Camera>();
    World::Get().KeepAcrossScenes(bars->Object());
    bars->Depth = rearmost;
    bars->LayerMask = 0;
}

bool AspectLetterbox::EnsureUpToDate() {
    if (letterboxes.LastScreenSize == Screen::Size()) return false;
    Rebuild();
    return true;
}

void AspectLetterbox::Rebuild() {
    letterboxes.LastScreenSize = Screen::Size();
    letterboxes.SharedTexture = UseRenderTexture ? MakeFittingTexture() : nullptr;
    if (UseRenderTexture) ShowSharedTexture();
}

void AspectLetterbox::ShowSharedTexture() {
    if (!letterboxes.Overlay) {
        GameObject& canvas = World::Get().Create("Letterbox");
        World::Get().KeepAcrossScenes(canvas);
        canvas.Add<Canvas>().SetOrder(rearmost);
        GameObject& picture = World::Get().Create("Picture", canvas.GetTransform());
        letterboxes.Overlay = picture.Add<RawImage>();
        letterboxes.Overlay->SetRayTarget(false);
        AspectRatioFitter& fitter = picture.Add<AspectRatioFitter>();
        fitter.SetRatio(Aspect);
        fitter.SetMode(AspectMode::FitInParent);
    }
    letterboxes.Overlay->SetTexture(letterboxes.SharedTexture.get());
}

}  // namespace vaylorn
