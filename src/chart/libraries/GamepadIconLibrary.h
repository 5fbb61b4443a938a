#pragma once

#include "engine/assets/Sprite.h"

namespace vaylorn {

/// Pictures of the buttons that prompts speak of.
class GamepadIconLibrary final : public Asset {
public:
    FIELDS(Asset, Icons, IconsB, IconsC)

    std::vector<Ref<Sprite>> Icons;
    /// Nothing reads these two.
    std::vector<Ref<Sprite>> IconsB;
    std::vector<Ref<Sprite>> IconsC;

    /// By the kind of a prompt; empty when there is none.
    Ref<Sprite> GetAt(int32_t index) const;
    /// By the id of an action. Throws `KeyNotFound` for one that is not prompted for.
    Ref<Sprite> GetByKey(int32_t action) const;
};

}  // namespace vaylorn
