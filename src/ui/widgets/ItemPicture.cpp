#include "ui/widgets/ItemPicture.h"

#include "content/entities/Market.h"
#include "content/entities/Quality.h"
#include "content/storage/ResourceLoader.h"

namespace vaylorn {

namespace {

constexpr float faintIcon = 0.5f;
constexpr float faintCount = 0.75f;

}  // namespace

void ItemPicture::Show(const std::string& icon, int32_t kind, int32_t category) {
    ShowIcon(icon.empty() ? std::string(MarketStall::DefaultIconName) : icon);
    _sign->SetActive(category == FixedCargo);
    const bool isCargo = kind == Quality::CountedKind && (category == Cargo || category == FixedCargo);
    isCargo ? ShowCargoFrame() : ShowUsualFrame();
}

void ItemPicture::ShowIcon(const std::string& name) {
    _icon->SetSprite(ResourceLoader::Load(name, SpriteKind::Icon));
}

Ref<Sprite> ItemPicture::FindSceneInstead(const std::string& name) {
    const auto has = [&](SpriteKind kind) {
        return ResourceLoader::Load(name, kind) != ResourceLoader::Load("", kind);
    };
    if (has(SpriteKind::Icon) || !has(SpriteKind::Scene)) return nullptr;
    return ResourceLoader::Load(name, SpriteKind::Scene);
}

bool ItemPicture::ShowSceneInstead(const std::string& name) {
    const Ref<Sprite> scene = FindSceneInstead(name);
    if (scene) _icon->SetSprite(scene);
    return bool(scene);
}

void ItemPicture::SetFaint(bool isFaint) {
    _icon->FadeAlphaTo(isFaint ? faintIcon : 1, 0);
    _count->FadeAlphaTo(isFaint ? faintCount : 1, 0);
}

void ItemPicture::SetCount(int32_t count) {
    SetCountText(std::to_string(count));
    _badge->SetActive(count > 0);
}

void ItemPicture::SetCountText(std::string_view text) {
    _badge->SetActive(true);
    _count->SetText(text);
}

}  // namespace vaylorn
