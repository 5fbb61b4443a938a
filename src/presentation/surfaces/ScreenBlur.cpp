#include "presentation/surfaces/ScreenBlur.h"

#include "engine/platform/Screen.h"
#include "engine/render/Rendering.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/surfaces/MaterialPropertyAccessor.h"

namespace vaylorn {

namespace {

constexpr float usualSpread = 1.5f;
constexpr int32_t mostHalvings = 16;
constexpr Vec2F blurTaps[] = {{-1, -1}, {1, 1}, {-1, 1}, {1, -1}};

void CopyPicture(const Texture& from, Painter& to) {
    to.DrawRect(RectF::FromCorners({}, to.TargetSize()), Colour(), &from, {0, 0, 1, 1}, BlendMode::None);
}

/// The mean of the picture and four copies beside it: each covers those before it by its share.
void BlurPicture(const Texture& from, Painter& to, float reach) {
    CopyPicture(from, to);
    float count = 1;
    for (const Vec2F tap : blurTaps) {
        to.DrawRect(RectF::FromCorners(tap * reach, to.TargetSize() + tap * reach),
                    Colour().WithAlpha(1 / ++count), &from);
    }
}

}  // namespace

void BlurringFilter::TakeCapture(const Texture& picture) {
    const int32_t halvings = std::clamp(Downsample, 0, mostHalvings);
    const int32_t width = std::max(picture.Width() >> halvings, 1);
    const int32_t height = std::max(picture.Height() >> halvings, 1);
    for (std::unique_ptr<Texture>& work : _work) {
        if (work && work->Width() == width && work->Height() == height) continue;
        work = std::make_unique<Texture>(width, height);
    }
    const float spread = BlurMaterial ? MaterialPropertyAccessor::Spread.Get(BlurMaterial) : usualSpread;
    CopyPicture(picture, *PaintInto(*_work[0]));
    for (int32_t pass = 0; pass < Iterations; ++pass) {
        // Passes that all reach equally far would leave a pattern.
        BlurPicture(*_work[0], *PaintInto(*_work[1]), spread + static_cast<float>(pass));
        std::swap(_work[0], _work[1]);
    }
    CopyPicture(*_work[0], *PaintInto(_capture));
}

bool BlurringFilter::IsPublished() const {
    return Material::SharedTexture(MaterialPropertyAccessor::BlurredScreen.Name) == &_capture;
}

bool BlurringFilter::WantsPicture() const { return (IsDue() || !IsPublished()) && FrostedPane::IsAnySeen(); }

void BlurringFilter::OnCameraPicture(const Texture& picture) {
    if (IsDue()) {
        TakeCapture(picture);
        BeginInterval();
    }
    Material::SetSharedTexture(MaterialPropertyAccessor::BlurredScreen.Name, _capture);
}

bool FrostedPane::IsAnySeen() {
    return std::ranges::any_of(Instance<FrostedPane>::All(), [](const FrostedPane* pane) {
        return pane->IsActiveAndEnabled() && !CanvasGroup::IsFadedOut(pane->Object());
    });
}

void FrostedPane::Draw(CanvasPainter& painter, const ShownState& state) {
    using Values = MaterialPropertyAccessor;
    const Ref<Texture> blurred = Material::SharedTexture(Values::BlurredScreen.Name);
    if (!blurred) return;
    const auto value = [&](MaterialProperty<float> property) {
        return Surface() ? property.Get(Surface()) : 0;
    };

    const RectF whole = Rect().Rect();
    const RectF area = {whole.X + Inset, whole.Y + Inset, whole.Width - 2 * Inset, whole.Height - 2 * Inset};
    const RectF pixels = state.AreaOf(area);
    const Vec2F size = pixels.Size() / (1 + std::max(value(Values::Magnification), 0.0f));
    const Vec2F corner = pixels.Center() - size / 2 + Vec2F{value(Values::Shift), 0};
    const Vec2F screen = Screen::Size();
    const vaylorn::Colour colour = ShownColour(state);
    painter.AddRect(state, blurred.TryGet(), area,
                    {corner.X / screen.X, corner.Y / screen.Y, size.X / screen.X, size.Y / screen.Y}, colour);

    const float brightness = value(Values::Brightness);
    if (brightness == 0) return;
    const float veil = brightness > 0 ? 1.0f : 0.0f;
    painter.AddRect(state, nullptr, area, {}, {veil, veil, veil, std::abs(brightness) * colour.A});
}

}  // namespace vaylorn
