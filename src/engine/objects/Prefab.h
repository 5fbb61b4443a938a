#pragma once

#include "engine/assets/Assets.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// A tree of objects in a file, from which `World::Instantiate` makes copies. A field that refers to the file
/// gets its root, or the root's component of the field's type.
class Prefab final : public Asset {
public:
    FIELDS(Asset)

    const GameObject& Root() const;

    void Read(AssetReader& reader) override;
    bool BindTo(ReferenceSlot& slot) override;

private:
    std::vector<std::unique_ptr<GameObject>> _root;
};

/// The scenes that the game knows by number: assets/scenes.json.
class SceneList final : public Asset {
public:
    FIELDS(Asset, Names, OtherFolders)

    std::map<int32_t, std::string> Names;
    /// Where the files lie that are not in "scenes".
    std::vector<std::string> OtherFolders;
};

/// The names of the 32 layers that objects can be on: assets/layers.json.
class Layers final : public Asset {
public:
    FIELDS(Asset, Names)

    static constexpr int32_t Default = 0;
    static constexpr int32_t IgnoreRaycast = 2;
    static constexpr int32_t Interface = 5;

    /// -1 for a name that no layer has.
    static int32_t IndexOf(std::string_view name);

    std::map<int32_t, std::string> Names;
};

/// Makes the layer's own kinds of files known; `Assets` finds them from then on.
void RegisterObjectTypes();

}  // namespace vaylorn
