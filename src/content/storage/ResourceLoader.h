#pragma once

#include <string>

#include "engine/assets/Sprite.h"

namespace vaylorn {

/// Where a picture is shown.
enum class SpriteKind { Scene, Background, Icon };

/// The pictures that the content names.
class ResourceLoader {
public:
    /// Width of a picture at its full size, and the height that icons are fitted to.
    static constexpr int32_t ReferenceWidth = 290;
    static constexpr float ReferenceScale = 80;

    /// The stand-in of the kind for a picture that is not there; empty when that is missing too. Other
    /// numbers from files count as scenes, without a stand-in.
    static Ref<Sprite> Load(const std::string& name, SpriteKind kind);
    static Ref<Sprite> LoadWithDefault(const std::string& name) { return Load(name, SpriteKind::Scene); }
    /// By its path among the pictures, without a stand-in.
    static Ref<Sprite> LoadRaw(const std::string& name);
};

}  // namespace vaylorn
