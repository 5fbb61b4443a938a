#include "demos/widgets/ScaledIconView.h"

#include "content/storage/ResourceLoader.h"

namespace vaylorn {

namespace {

constexpr float fadeTime = 0.25f;
constexpr Colour white = {1, 1, 1, 1};
constexpr Colour black = {0, 0, 0, 1};
constexpr Colour clear = {0, 0, 0, 0};

Tween Fade(const Ref<Image>& image, const Colour& colour) {
    return Tween::To<Colour>([image] { return image->Colour(); },
                             [image](const Colour& way) { image->SetColour(way); }, colour, fadeTime,
                             Easing::Linear);
}

}  // namespace

void ScaledIconView::Start() {
    _overlay->SetColour(clear);
    Fit();
}

void ScaledIconView::Fit() {
    const RectTransform* const parent = GetRectTransform().ParentRect();
    const float height = GetRectTransform().Height();
    if (!parent || height <= 0) return;
    const float scale = parent->Height() / height;
    GetRectTransform().Scale = {scale, scale, 1};
}

void ScaledIconView::SetIcon(const Ref<Sprite>& icon) {
    _icon->SetSprite(icon);
    if (!_isOverlayShown) return;
    Fade(_overlay, clear).Append(Tween::Do([this] { _isOverlayShown = false; })).Play(*this, ClockKind::Real);
}

void ScaledIconView::SetIcons(const Ref<Sprite>& icon, const Ref<Sprite>& overlay) {
    if (!(_icon->Sprite() == icon)) {
        Fade(_icon, black)
            .Append(Tween::Do([this, icon] { _icon->SetSprite(icon); }))
            .Append(Fade(_icon, white))
            .Play(*this, ClockKind::Real);
    }
    _overlay->Object().SetActive(true);
    if (_isOverlayShown && _overlay->Sprite() == overlay) return;
    Tween change = _isOverlayShown ? Fade(_overlay, clear) : Tween::Wait(0);
    change.Append(Tween::Do([this, overlay] { ShowOverlay(overlay); }))
        .Append(Fade(_overlay, white))
        .Append(Tween::Do([this] { _isOverlayShown = true; }))
        .Play(*this, ClockKind::Real);
}

void ScaledIconView::ShowOverlay(const Ref<Sprite>& sprite) {
    _overlay->SetSprite(sprite);
    // What is larger than an icon stands out to the left and upwards.
    const float excess = sprite ? sprite->PixelArea().Height - ResourceLoader::ReferenceWidth : 0;
    _overlay->Rect().SetOffsetMin({-excess, 0});
    _overlay->Rect().SetOffsetMax({0, excess});
}

}  // namespace vaylorn
