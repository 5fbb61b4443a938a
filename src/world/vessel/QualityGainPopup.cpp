#include "world/vessel/QualityGainPopup.h"

#include "content/CategoryCodes.h"
#include "content/storage/ResourceLoader.h"
#include "engine/objects/World.h"
#include "engine/time/Tween.h"

namespace vaylorn {

namespace {

constexpr const char* gainPrefix = "+";
/// How far a popup rises.
constexpr float rise = 100;

}  // namespace

void QualityGainPopup::Show(const Quality& quality, int32_t amount, int32_t index) {
    if (quality.Number7 == Quality::CountedKind && quality.Category == Categories::Cargo)
        Frame->Sprite = SpecialFrameSprite;
    Icon->Sprite = ResourceLoader::Load(quality.Text4.value_or(""), SpriteKind::Icon);
    AmountText->Text = (amount > 0 ? gainPrefix : "") + std::to_string(amount);

    const float delay = static_cast<float>(index) * Stagger;
    Fade(&Icon->Tint, delay);
    Fade(&Frame->Tint, delay);
    Fade(&AmountText->Tint, delay);
    Vec3F* const place = &GetTransform().Child(0).Position;
    Tween::Wait(delay)
        .Append(Tween::To<float>([=] { return place->Y; }, [=](float y) { place->Y = y; }, rise, DisplayTime))
        .Play(*this);
    World::Get().Destroy(Object(), delay + DisplayTime);
}

void QualityGainPopup::Fade(Colour* tint, float delay) {
    tint->A = 0;
    const auto fadeTo = [=](float alpha, float seconds) {
        return Tween::To<float>([=] { return tint->A; }, [=](float a) { tint->A = a; }, alpha, seconds);
    };
    Tween::Wait(delay)
        .Append(fadeTo(1, FadeInTime))
        .Append(Tween::Wait(DisplayTime - FadeInTime - FadeOutTime))
        .Append(fadeTo(0, FadeOutTime))
        .Play(*this);
}

void QualityGainPopup::LateUpdate() { GetTransform().SetWorldAngle(0); }

}  // namespace vaylorn
