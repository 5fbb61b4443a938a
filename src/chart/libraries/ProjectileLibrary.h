#pragma once

#include "engine/assets/Assets.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// The prefabs of all that weapons fire.
class ProjectileLibrary final : public Asset {
public:
    FIELDS(Asset, Entries)

    std::vector<Ref<GameObject>> Entries;

    /// Empty for a name that none has.
    Ref<GameObject> Find(std::string_view name) const {
        const auto found =
            std::ranges::find(Entries, name, [](const Ref<GameObject>& shot) { return shot->Name; });
        return found == Entries.end() ? nullptr : *found;
    }
};

}  // namespace vaylorn
