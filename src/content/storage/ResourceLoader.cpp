#include "content/storage/ResourceLoader.h"

namespace vaylorn {

namespace {

struct PictureKind {
    const char* Folder;
    const char* StandIn;
};

PictureKind KindOf(SpriteKind kind) {
    switch (kind) {
        case SpriteKind::Background:
            return {"backgrounds/", "Sea"};
        case SpriteKind::Icon:
            return {"icons/", "Unknown"};
        case SpriteKind::Scene:
            return {"scenes/", "Unknown"};
        default:
            return {"scenes/", nullptr};
    }
}

}  // namespace

Ref<Sprite> ResourceLoader::LoadRaw(const std::string& name) {
    return Assets::Find<Sprite>("pictures/" + name);
}

Ref<Sprite> ResourceLoader::Load(const std::string& name, SpriteKind kind) {
    const auto [folder, standIn] = KindOf(kind);
    const Ref<Sprite> sprite = name.empty() ? nullptr : LoadRaw(folder + name);
    return sprite || !standIn ? sprite : LoadRaw(std::string(folder) + standIn);
}

}  // namespace vaylorn
