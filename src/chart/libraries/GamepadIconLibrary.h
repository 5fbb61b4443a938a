#pragma once

#include "engine/assets/Assets.h"
#include "engine/assets/Sprite.h"

namespace vaylorn {

/// Pictures of the buttons that prompts speak of.
class GamepadIconLibrary final : public Asset {
public:
    FIELDS(Asset, Icons, Buttons, NoButton, IconsB, IconsC)

    static const GamepadIconLibrary& Get() { return *Assets::Load<GamepadIconLibrary>("data/GamepadIcons"); }

    std::vector<Ref<Sprite>> Icons;
    /// By the names of buttons, sticks and triggers.
    std::map<std::string, Ref<Sprite>> Buttons;
    /// For what no button does.
    Ref<Sprite> NoButton;
    /// Nothing reads these two.
    std::vector<Ref<Sprite>> IconsB;
    std::vector<Ref<Sprite>> IconsC;

    /// By the kind of a prompt; empty when there is none.
    Ref<Sprite> GetAt(int32_t index) const;
    /// By the id of an action. Throws `KeyNotFound` for one that is not prompted for.
    Ref<Sprite> GetByKey(int32_t action) const;
    /// What works the action now, whatever the player has changed.
    Ref<Sprite> GetForAction(int32_t action) const;
};

}  // namespace vaylorn
